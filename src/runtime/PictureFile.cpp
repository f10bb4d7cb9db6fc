#include "runtime/PictureFile.h"

#include <QtCore/QBuffer>
#include <QtCore/QtEndian>
#include <QtGui/QImageReader>
#include <ctime>

#include "runtime/Background.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

constexpr qint64 MOST_PIXELS = 120'000'000;  // a little more than the cameras of phones have
constexpr qint64 SCREEN_PIXELS = 4'000'000;

// A progressive JPEG is held whole by its decoder, however small it is wanted, and outside Qt's own limit for a
// picture. The decoder takes a limit from nowhere but here: it leaves room for the merchant's own photos.
const bool jpegIsLimited = qputenv("JPEGMEM", "512M");
// Of those that somebody has sent, several may be read at one time. Each pixel takes up to eight bytes.
constexpr qint64 MOST_HELD_PIXELS = 20'000'000;

// A progressive JPEG is painted over and over, and a scan of the whole picture may take less than a hundred bytes.
// Cameras and sites make about ten.
constexpr int MOST_SCANS = 100;
constexpr qint64 MOST_SCANNED_PIXELS = 12 * MOST_PIXELS;

qint64 pixels(const QSize& size) {
  return qint64(size.width()) * size.height();
}

struct Scans {
  int count = 0;  // how often the decoder will go over the picture
  bool isHeldWhole = false;
};

// It finds the markers as the decoder does, and stops counting where the answer is clear.
Scans scansOf(QIODevice& file) {
  // Below the first of them stands what is no marker at all: the decoder reads on right behind it.
  constexpr int FIRST_WITH_LENGTH = 0xC0, FIRST_LONE = 0xD0, START = 0xD8, END = 0xD9, SCAN = 0xDA;
  constexpr int PROGRESSIVE = 0xC2, PROGRESSIVE_ARITHMETIC = 0xCA;
  QByteArray block;
  qsizetype at = 0;
  const auto next = [&]() -> int {
    if (at == block.size()) {
      block = file.read(1 << 16);
      at = 0;
      if (block.isEmpty()) return -1;
    }
    return quint8(block[at++]);
  };
  Scans scans;
  for (int byte = next(); byte >= 0 && scans.count <= MOST_SCANS; byte = next()) {
    if (byte != 0xFF) continue;
    while (byte == 0xFF) byte = next();
    if (byte == END) break;
    if (byte < FIRST_WITH_LENGTH || (byte >= FIRST_LONE && byte <= START)) continue;
    if (byte == SCAN) ++scans.count;
    scans.isHeldWhole |= byte == PROGRESSIVE || byte == PROGRESSIVE_ARITHMETIC || scans.count > 1;
    const int high = next();
    for (int left = high * 256 + next() - 2; left > 0 && next() >= 0;) --left;
  }
  return scans;
}

// What this thread has worked.
qint64 workedMs() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return qint64(time.tv_sec) * 1000 + time.tv_nsec / 1'000'000;
}

constexpr char PNG[] = "\x89PNG\r\n\x1A\n";

// A PNG without its notes, of which a hundred packed ones fill the memory. The decoder would unpack and keep them all.
QByteArray withoutNotes(QIODevice& png) {
  constexpr qint64 HEAD = 8, CHECK = 4;
  constexpr qint64 MOST_BYTES = 4 * MOST_PIXELS;
  QByteArray kept = png.read(HEAD);
  for (QByteArray head = png.read(HEAD); head.size() == HEAD; head = png.read(HEAD)) {
    const qint64 length = qFromBigEndian<quint32>(head.constData()) + CHECK;
    if (kept.size() + length > MOST_BYTES) return {};
    const QByteArray type = head.mid(4);
    if (type == "tEXt" || type == "zTXt" || type == "iTXt")
      png.skip(length);
    else
      kept += head + png.read(length);
  }
  return kept;
}

// Gives a decoder its bytes until it has worked too long, or the application ends.
class UntilTheEnd : public QIODevice {
 public:
  explicit UntilTheEnd(QIODevice& file) : file_(file) { open(ReadOnly | Unbuffered); }
  qint64 size() const override { return file_.size(); }
  bool seek(qint64 position) override { return QIODevice::seek(position) && file_.seek(position); }

 protected:
  qint64 readData(char* to, qint64 most) override { return isOver() ? -1 : file_.read(to, most); }
  qint64 writeData(const char*, qint64) override { return -1; }

 private:
  bool isOver() const { return background::isEnding() || workedMs() > end_; }

  QIODevice& file_;
  const qint64 end_ = workedMs() + limits::DECODING_MS;
};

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
  const int scans = device->peek(2) == "\xFF\xD8" ? scansOf(*device).count : 1;
  device->seek(0);
  QBuffer bare;
  if (device->peek(std::size(PNG) - 1) == PNG) {
    bare.setData(withoutNotes(*device));
    bare.open(QIODevice::ReadOnly);
    device = &bare;
  }
  UntilTheEnd bytes(*device);
  QImageReader reader(&bytes);
  reader.setDecideFormatFromContent(true);
  reader.setAutoTransform(true);
  if (!reader.canRead()) return refuse(reader.errorString());
  const QByteArray format = reader.format();
  if (std::none_of(std::begin(FORMATS), std::end(FORMATS), [&](const char* known) { return format == known; }))
    return refuse("not a picture: " + format);

  const QSize stored = reader.size();
  if (pixels(stored) > MOST_PIXELS) return refuse("too large a picture");
  if (scans > MOST_SCANS || scans * pixels(stored) > MOST_SCANNED_PIXELS) return refuse("too many scans");
  const bool lies = reader.transformation().testFlag(QImageIOHandler::TransformationRotate90);
  const QSize upright = lies ? stored.transposed() : stored;
  if (const QSize wanted = fit(upright); stored.isValid() && wanted != upright)
    reader.setScaledSize(lies ? wanted.transposed() : wanted);
  const QImage picture = reader.read();
  return picture.isNull() ? refuse(reader.errorString()) : picture;
}

QImage PictureFile::readSent(const QByteArray& data, const Fit& fit) {
  const bool isJpeg = data.startsWith("\xFF\xD8");
  if (!(isJpeg || data.startsWith(PNG)) || data.size() > limits::PICTURE_BYTES) return {};
  QBuffer buffer;
  buffer.setData(data);
  buffer.open(QIODevice::ReadOnly);
  // To ask a PNG for its size would unpack its notes.
  const QSize size = isJpeg ? QImageReader(&buffer).size() : QSize();
  buffer.seek(0);
  if (pixels(size) > MOST_HELD_PIXELS && scansOf(buffer).isHeldWhole) return {};
  buffer.seek(0);
  return read(&buffer, fit);
}

}  // namespace velmora
