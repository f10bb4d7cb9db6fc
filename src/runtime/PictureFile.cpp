#include "runtime/PictureFile.h"

#include <QtCore/QBuffer>
#include <QtCore/QtEndian>
#include <QtGui/QImageReader>
#include <ctime>

#include "runtime/Background.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

constexpr qint64 MOST_PIXELS = 120'000'000;  // enough for a phone's photo of 108 megapixels
constexpr qint64 SCREEN_PIXELS = 4'000'000;

// Limits the memory of the JPEG decoder, which keeps all of a progressive JPEG in memory. Qt's own limit does not count
// this memory. The value is high enough for the user's own photos.
const bool jpegIsLimited = qputenv("JPEGMEM", "512M");
// The greatest size of a progressive JPEG that somebody else has sent, in pixels. The decoder keeps up to eight bytes
// for each pixel, and several pictures may be read at the same time.
constexpr qint64 MOST_HELD_PIXELS = 20'000'000;

// A progressive JPEG consists of scans, each of which refines the whole picture. Normal pictures have about ten. A
// small file with thousands of scans could keep the decoder busy for long.
constexpr int MOST_SCANS = 100;
constexpr qint64 MOST_SCANNED_PIXELS = 12 * MOST_PIXELS;

qint64 pixels(const QSize& size) {
  return qint64(size.width()) * size.height();
}

struct Scans {
  int count = 0;  // how often the decoder will go over the picture
  bool isHeldWhole = false;
};

// Counts the scans of a JPEG. Finds the markers as the decoder does, and stops when there are too many scans.
Scans scansOf(QIODevice& file) {
  // The second bytes of JPEG markers; the first byte is 0xFF. Bytes below 0xC0 are no markers. The markers from 0xD0 to
  // 0xD9 stand alone. All others are followed by the length of their data.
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

// Returns the processor time that this thread has used.
qint64 workedMs() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return qint64(time.tv_sec) * 1000 + time.tv_nsec / 1'000'000;
}

constexpr char PNG[] = "\x89PNG\r\n\x1A\n";

// Returns a PNG without the texts that are embedded in it; empty if the PNG is too large. The decoder would unpack
// these texts, which could fill the memory.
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

// Lets a decoder read a file. Reading fails once the decoder has worked too long, or when the application ends.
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
  // Do not ask for the size of a PNG: that would unpack its text chunks.
  const QSize size = isJpeg ? QImageReader(&buffer).size() : QSize();
  buffer.seek(0);
  if (pixels(size) > MOST_HELD_PIXELS && scansOf(buffer).isHeldWhole) return {};
  buffer.seek(0);
  return read(&buffer, fit);
}

}  // namespace velmora
