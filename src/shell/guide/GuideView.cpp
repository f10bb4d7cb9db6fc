/*
 * Lays the guide's pages out in one strip and moves the strip sideways. Taps and swipes both end
 * in turn(), which changes index_, the page aimed at, while a tween moves shown_, the position on
 * screen. A touch must start with onDown(), which clears the swipe mark.
 */
#include "shell/guide/GuideView.h"

#include "runtime/EasySwipe.h"

namespace velmora {
namespace {

constexpr double SLIDE_SECONDS = 0.5;

// Shows a picture in its own proportions, and extends the colours of its edges over the rest of the window.
class GuidePage : public BitmapImage {
 public:
  // The index counts from 0, the files from 1: index 3 loads yindao4.png.
  explicit GuidePage(int index) : BitmapImage(QString("resource3_0/guide/yindao%1.png").arg(index + 1)) {
    setScaleMode(LETTERBOX);
  }

 protected:
  void paint(QPainter& painter) override {
    // Without pixels there are no edge colours to read.
    if (image().isNull()) return;
    const double high = QSizeF(image().size()).scaled(width(), height(), Qt::KeepAspectRatio).height();
    painter.fillRect(QRectF(0, 0, width(), height()), image().pixelColor(0, image().height() - 1));
    painter.fillRect(QRectF(0, 0, width(), height() / 2), image().pixelColor(0, 0));
    // Stretches the leftmost column of pixels over the whole width. For a square picture in a 300
    // by 600 window, high is 300 and the column starts at y = 150.
    painter.drawImage(QRectF(0, (height() - high) / 2, width(), high), image(), QRectF(0, 0, 1, image().height()));
    BitmapImage::paint(painter);
  }
};

}  // namespace

GuideView::GuideView() {
  name = "guide";
}

void GuideView::createChildren() {
  View::createChildren();
  imgView_ = add<Container>();
  for (int page = 0; page < PAGES; ++page) imgView_->add<GuidePage>(page);
  addEventListener(TouchEvent::DOWN, listener(this, &GuideView::onDown));
  addEventListener(TouchEvent::CLICK, listener(this, &GuideView::onTap));
  addEventListener(SwipeGesture::SWIPE, listener(this, &GuideView::onSwipe));
  swipe_ = std::make_unique<EasySwipe>(this);
}

void GuideView::layoutContents(double width, double height) {
  for (int page = 0; page < PAGES; ++page) {
    Element& picture = *imgView_->childAt(page);
    picture.setSize(width, height);
    picture.setX(page * width);
  }
  // The offset depends on the width, so it is set anew after a resize.
  slideTo(shown_);
}

void GuideView::slideTo(double page) {
  shown_ = page;
  imgView_->setX(std::round(-page * width()));
}

void GuideView::onSwipe(GestureEvent& event) {
  isStroke_ = true;
  if (event.offsetX != 0) turn(event.offsetX > 0 ? -1 : 1);
}

void GuideView::onTap(EventObject&) {
  // Keeps a swipe from also counting as a tap.
  if (isStroke_) return;
  if (index_ < PAGES - 1) return turn(1);
  // A second tap must not send SHOW_LOGIN again.
  removeEventListener(TouchEvent::CLICK, listener(this, &GuideView::onTap));
  dispatchEvent(EventObject(SHOW_LOGIN));
}

void GuideView::turn(int by) {
  const qint64 now = Clock::instance().ticks();
  // The gap of 600 ms outlasts the slide of 500 ms.
  if (lastMove_ && now - *lastMove_ < MOVE_GAP_MS) return;
  lastMove_ = now;
  const int index = std::clamp(index_ + by, 0, PAGES - 1);
  if (std::exchange(index_, index) == index) return;
  slide_.run(shown_, index, {SLIDE_SECONDS}, [this](double page) { slideTo(page); });
}

}  // namespace velmora
