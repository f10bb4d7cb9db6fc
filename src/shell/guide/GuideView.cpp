#include "shell/guide/GuideView.h"

namespace velmora {
namespace {

constexpr double SLIDE_SECONDS = 0.5;

}  // namespace

GuideView::GuideView() {
  name = "guide";
  addEventListener(CREATION_COMPLETE, listener(this, &GuideView::init));
}

void GuideView::init(EventObject&) {
  removeEventListener(CREATION_COMPLETE, listener(this, &GuideView::init));
  imgView_ = add<Container>();
  for (int page = 0; page < PAGES; ++page) {
    const auto picture = std::make_shared<BitmapImage>(QString("resource3_0/guide/yindao%1.png").arg(page + 1));
    picture->setWidth(width());
    picture->setHeight(height());
    picture->setX(page * width());
    imgView_->addElement(picture);
  }
  addEventListener(TouchEvent::DOWN, listener(this, &GuideView::onDown));
  addEventListener(TouchEvent::CLICK, listener(this, &GuideView::onTap));
  addEventListener(SwipeGesture::SWIPE, listener(this, &GuideView::onSwipe));
  swipe_ = std::make_unique<SwipeGesture>(this, 30, 1);
  swipe_->setEnabled(true);
}

void GuideView::onTap(EventObject&) {
  if (index_ != lastIndex_) return;  // the touch has turned the page
  if (index_ < PAGES - 1) return turn(1);
  removeEventListener(TouchEvent::CLICK, listener(this, &GuideView::onTap));
  dispatchEvent(EventObject(SHOW_LOGIN));
}

void GuideView::turn(int by) {
  const qint64 now = Clock::instance().ticks();
  if (lastMove_ && now - *lastMove_ < MOVE_GAP_MS) return;
  lastMove_ = now;
  const int index = std::clamp(index_ + by, 0, PAGES - 1);
  if (std::exchange(index_, index) == index) return;
  slide_.run(imgView_->x(), -index * width(), {SLIDE_SECONDS}, [this](double x) { imgView_->setX(std::round(x)); });
}

}  // namespace velmora
