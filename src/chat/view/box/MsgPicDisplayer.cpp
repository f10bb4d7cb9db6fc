#include "chat/view/box/MsgPicDisplayer.h"

#include <QtGui/QGuiApplication>

#include "pictures/ImgDownload.h"

namespace velmora {
namespace {

constexpr double RADIUS = 16;
constexpr double LEAST_WIDTH = 110, LEAST_HEIGHT = 84;  // what a sign needs around it
constexpr double MOST_HEIGHT = 1.25;                    // of the greatest width

}  // namespace

MsgPicDisplayer::MsgPicDisplayer(int index, const std::shared_ptr<PicUrlItem>& item, double maxWidth)
    : index(index), picUrlItem(item), size_(shownSize(*item, maxWidth)) {
  mouseChildren = false;
}

// The numbers come from the sender: none of them may make a row that has no end.
QSizeF MsgPicDisplayer::shownSize(const PicUrlItem& item, double maxWidth) {
  const double width = rawPixels(std::max(1, item.pWidth)), height = rawPixels(std::max(1, item.pHeight));
  const double scale = std::min({1.0, maxWidth / width, maxWidth * MOST_HEIGHT / height});
  return {std::min(maxWidth, std::max(std::round(width * scale), LEAST_WIDTH)),
          std::max(std::round(height * scale), LEAST_HEIGHT)};
}

void MsgPicDisplayer::createChildren() {
  Component::createChildren();
  picture_ = add<BitmapImage>();
  picture_->setScaleMode(Picture::ZOOM);
  picture_->addEventListener(Picture::FAILED, listener(this, &MsgPicDisplayer::onFailed));
  picture_->addEventListener(EventObject::COMPLETE, bound([this](EventObject&) { invalidateDisplayList(); }));
  // Sent or fetched before, it is on the device.
  if (picUrlItem->url.value().isEmpty()) ImgDownload().checkImg(picUrlItem);
  follow_ = picUrlItem->url.addNotifier([this] { invalidateProperties(); });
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
  const QSize pixels = (size_ * toPixels(qGuiApp->devicePixelRatio())).toSize();
  picture_->setSource(state == SHOWN     ? PictureLoad::covering(picUrlItem->url.value(), pixels)
                      : state == LOADING ? Resource::PIC_LOADING
                      : state == BROKEN  ? Resource::PIC_FAIL
                                         : Resource::PIC_DEFAULT);
  invalidateDisplayList();
}

// A file that cannot be read.
void MsgPicDisplayer::onFailed(EventObject&) {
  if (state_ == SHOWN) show(BROKEN);
}

void MsgPicDisplayer::layoutContents(double width, double height) {
  if (state_ == SHOWN) {
    setElementSize(*picture_, width, height);
    return setElementPosition(*picture_, 0, 0);
  }
  setElementSize(*picture_, NONE, NONE);
  setElementPosition(*picture_, std::round((width - picture_->width()) / 2),
                     std::round((height - picture_->height()) / 2));
}

void MsgPicDisplayer::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xEBE6E1, state_ == SHOWN && !picture_->image().isNull() ? 0 : 1);
  graphics().drawRoundRect(0, 0, width, height, 2 * RADIUS);
}

}  // namespace velmora
