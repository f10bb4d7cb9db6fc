#include "runtime/PictureFile.h"

#include <QtCore/QBuffer>
#include <QtGui/QImageReader>

namespace velmora {
namespace {

constexpr qint64 MOST_PIXELS = 120'000'000;  // a little more than the cameras of phones have
constexpr qint64 SCREEN_PIXELS = 4'000'000;

// A progressive JPEG is held whole by its decoder, however small it is wanted, and outside Qt's own limit for a
// picture. The decoder takes a limit from nowhere but here.
const bool jpegIsLimited = qputenv("JPEGMEM", "128M");

qint64 pixels(const QSize& size) {
  return qint64(size.width()) * size.height();
}

}  // namespace

QSize PictureFile::forTheScreen(const QSize& size) {
  if (pixels(size) <= SCREEN_PIXELS) return size;
  return (QSizeF(size) * std::sqrt(double(SCREEN_PIXELS) / double(pixels(size)))).toSize().expandedTo({1, 1});
}

QImage PictureFile::read(QIODevice* device, const Fit& fit, QString* errorText) {
  const auto refuse = [&](const QString& why) {
    if (errorText) *errorText = why;
    return QImage();
  };
  QImageReader reader(device);
  reader.setDecideFormatFromContent(true);
  reader.setAutoTransform(true);
  if (!reader.canRead()) return refuse(reader.errorString());
  const QByteArray format = reader.format();
  if (std::none_of(std::begin(FORMATS), std::end(FORMATS), [&](const char* known) { return format == known; }))
    return refuse("not a picture: " + format);

  const QSize stored = reader.size();
  if (pixels(stored) > MOST_PIXELS) return refuse("too large a picture");
  const bool lies = reader.transformation().testFlag(QImageIOHandler::TransformationRotate90);
  const QSize upright = lies ? stored.transposed() : stored;
  if (const QSize wanted = fit(upright); stored.isValid() && wanted != upright)
    reader.setScaledSize(lies ? wanted.transposed() : wanted);
  const QImage picture = reader.read();
  return picture.isNull() ? refuse(reader.errorString()) : picture;
}

QImage PictureFile::read(const QByteArray& data) {
  QBuffer buffer;
  buffer.setData(data);
  buffer.open(QIODevice::ReadOnly);
  return read(&buffer);
}

}  // namespace velmora
