#include "pictures/ImageAlchemyProxy.h"

#include <QtCore/QBuffer>

#include "runtime/Background.h"

namespace velmora {

QByteArray ImageAlchemyProxy::encode(const QImage& picture, int quality) {
  QByteArray bytes;
  QBuffer buffer(&bytes);
  buffer.open(QIODevice::WriteOnly);
  picture.save(&buffer, "JPEG", quality);
  return bytes;
}

void ImageAlchemyProxy::encodeAsyn(std::function<void(const QByteArray&)> onDone, const QImage& picture, int quality) {
  inBackground<QByteArray>([picture, quality] { return encode(picture, quality); }, std::move(onDone));
}

}  // namespace velmora
