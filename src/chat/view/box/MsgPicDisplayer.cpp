#include "chat/view/box/MsgPicDisplayer.h"

#include "pictures/ImgDownload.h"

namespace velmora {
namespace {

constexpr double RADIUS = 16;
constexpr double LEAST_WIDTH = 110, LEAST_HEIGHT = 84;  // room for the icon of a missing picture
constexpr double MOST_HEIGHT = 2.5;                     // greatest height, as a multiple of the greatest width
constexpr double SIGN_GAP = 8;
constexpr Style INVITATION{.color = 0x7A736D, .size = 22, .fontName = fonts::LIGHT};

}  // namespace

MsgPicDisplayer::MsgPicDisplayer(int index, const std::shared_ptr<PicUrlItem>& item, double maxWidth)
    : index(index),
      picUrlItem(item),
      size_(shownSize(*item, maxWidth)),
      picture_(add<BitmapImage>()),
      invitation_(add<Label>(INVITATION)) {
  mouseChildren = false;
  picture_->setScaleMode(Picture::ZOOM);
  picture_->addEventListener(Picture::FAILED, listener(this, &MsgPicDisplayer::onFailed));
  picture_->addEventListener(EventObject::COMPLETE, bound([this](EventObject&) { invalidateDisplayList(); }));
  // A picture that was sent or fetched before is on the device: show its file.
  if (item->url.value().isEmpty()) ImgDownload().checkImg(item);
  follow_ = item->url.addNotifier([this] { invalidateProperties(); });
}

// Width and height come from the sender, and must not make a row of endless height.
QSizeF MsgPicDisplayer::shownSize(const PicUrlItem& item, double maxWidth) {
  const double width = fromPixels(std::max(1, item.pWidth)), height = fromPixels(std::max(1, item.pHeight));
  const double scale = std::min({1.0, maxWidth / width, maxWidth * MOST_HEIGHT / height});
  return {std::min(maxWidth, std::max(std::round(width * scale), LEAST_WIDTH)),
          std::max(std::round(height * scale), LEAST_HEIGHT)};
}

void MsgPicDisplayer::commitProperties() {
  Component::commitProperties();
  const QString& url = picUrlItem->url.value();
  show(url.isEmpty() || url == ImgDownload::DEFAULT_IMG ? MISSING
       : url == ImgDownload::LOADING_IMG                ? LOADING
       : url == ImgDownload::FAIL_IMG                   ? BROKEN
                                                        : SHOWN);
}

void MsgPicDisplayer::show(State state) {
  state_ = state;
  picture_->setCornerRadius(state == SHOWN ? RADIUS : 0);
  picture_->setSource(state == SHOWN     ? picUrlItem->url.value()
                      : state == LOADING ? Resource::PIC_LOADING
                      : state == BROKEN  ? Resource::PIC_FAIL
                                         : Resource::PIC_DEFAULT);
  invitation_->setText(state == BROKEN ? "点击重试" : "点击加载");
  invitation_->setVisible(state == MISSING || state == BROKEN);
  invalidateDisplayList();
}

// Called when the picture's file cannot be read.
void MsgPicDisplayer::onFailed(EventObject&) {
  if (state_ == SHOWN) show(BROKEN);
}

void MsgPicDisplayer::layoutContents(double width, double height) {
  if (state_ == SHOWN) {
    picture_->setVisible(true);
    setElementSize(*picture_, width, height);
    return setElementPosition(*picture_, 0, 0);
  }
  setElementSize(*picture_, NONE, NONE);
  setElementSize(*invitation_, NONE, NONE);
  // The text stands below the icon, or replaces it if there is no room for both.
  const double words = invitation_->visible() ? invitation_->height() : 0;
  picture_->setVisible(words == 0 || picture_->height() + words + 3 * SIGN_GAP <= height);
  const double sign = picture_->visible() ? picture_->height() + SIGN_GAP : 0;
  const double top = std::round((height - sign - words) / 2);
  setElementPosition(*picture_, std::round((width - picture_->width()) / 2), top);
  setElementPosition(*invitation_, std::round((width - invitation_->width()) / 2), top + sign);
}

void MsgPicDisplayer::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, 2 * RADIUS, 0xEBE6E1,
                             state_ == SHOWN && !picture_->image().isNull() ? 0 : 1);
}

}  // namespace velmora
