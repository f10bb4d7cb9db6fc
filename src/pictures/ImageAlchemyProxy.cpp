#include "pictures/ImageAlchemyProxy.h"

#include <QtCore/QBuffer>
#include <QtGui/QColorSpace>

#include "runtime/Background.h"

namespace velmora {

// Encodes only the pixels and their colour space. Leaves out the metadata, which may tell where a photo was taken.
QByteArray ImageAlchemyProxy::encode(const QImage& picture, int quality) {
  QImage bare(picture.constBits(), picture.width(), picture.height(), picture.bytesPerLine(), picture.format());
  bare.setColorTable(picture.colorTable());
  bare.setColorSpace(picture.colorSpace());
  QByteArray bytes;
  QBuffer buffer(&bytes);
  buffer.open(QIODevice::WriteOnly);
  bare.save(&buffer, "JPEG", quality);
  return bytes;
}

void ImageAlchemyProxy::encodeAsyn(std::function<void(const QByteArray&)> onDone, const QImage& picture, int quality) {
  inBackground<QByteArray>([picture, quality] { return encode(picture, quality); }, std::move(onDone));
}

}  // namespace velmora
