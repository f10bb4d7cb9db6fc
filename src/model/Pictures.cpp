/*
 * Logs changes of a chat picture's address, shortens the paths of chosen photos, and announces the
 * start and end of compression as events.
 */
#include "model/Pictures.h"

#include "events/ViewEvents.h"
#include "runtime/DLogger.h"

namespace velmora {

PicUrlItem::PicUrlItem(QString fromUid, int dtp, QString md5, int pWidth, int pHeight)
    : fromUid(std::move(fromUid)), dtp(dtp), md5(std::move(md5)), pWidth(pWidth), pHeight(pHeight) {
  // The notifier lives only as long as its handle, so without log_ the logging would end at once.
  log_ = url.addNotifier([this] { DLogger::log("修改图片地址：" + url.value()); });
}

void ImageCubeVO::setOldUrl(const QString& path) {
  oldUrl_ = path;
  // Removes the 9 characters of the marker and the 7 after it: "a/FlashTmp.1234567b.jpg" becomes
  // "a/b.jpg". A path without the marker is kept whole.
  if (const auto mark = path.indexOf("FlashTmp."); mark >= 0) oldUrl_.remove(mark, 16);
}

void ImageCubeVO::startCompress() {
  dispatchEvent(ImageCompressionEvent(ImageCompressionEvent::IS_BUSY));
}

void ImageCubeVO::completeCompress() {
  dispatchEvent(ImageCompressionEvent(ImageCompressionEvent::IMAGE_COMPRESSION_COMPLETE));
}

}  // namespace velmora
