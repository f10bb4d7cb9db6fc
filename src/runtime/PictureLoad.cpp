#include "runtime/PictureLoad.h"

#include <QtCore/QRegularExpression>

#include "runtime/Assets.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"
#include "runtime/Http.h"
#include "runtime/Limits.h"
#include "runtime/PictureFile.h"

namespace velmora {
namespace {

QString& root() {
  static QString root;
  return root;
}

bool isAddress(const QString& source) {
  return source.startsWith("http://", Qt::CaseInsensitive) || source.startsWith("https://", Qt::CaseInsensitive);
}

bool isFileAddress(const QString& source) {
  return source.startsWith("file:", Qt::CaseInsensitive);
}

QString localFile(const QString& source) {
  return isFileAddress(source) ? QUrl(source).toLocalFile() : Assets::file(source);
}

// The largest area of a loaded picture, in multiples of a square whose side is the frame's longer side. Without this
// limit, a thin picture that must cover its frame could become extremely long.
constexpr double MOST_SQUARES = 16;

QSize coveringSize(const QSize& size, const QSize& frame) {
  const bool isLarger = size.width() > frame.width() && size.height() > frame.height();
  const QSize wanted = isLarger ? size.scaled(frame, Qt::KeepAspectRatioByExpanding) : size;
  const double side = std::max(frame.width(), frame.height());
  const double squares = wanted.width() / side * wanted.height() / side;
  if (squares <= MOST_SQUARES) return wanted;
  return (QSizeF(wanted) * std::sqrt(MOST_SQUARES / squares)).toSize().expandedTo({1, 1});
}

// Splits a source such as "photo.jpg#640x480" into the picture's place and the size that the picture must cover.
// Without such an ending, the size is invalid.
struct Wanted {
  explicit Wanted(const QString& source) : place(source) {
    static const QRegularExpression ending("#(\\d{1,5})x(\\d{1,5})$");
    const QRegularExpressionMatch found = ending.match(source);
    if (!found.hasMatch()) return;
    place.truncate(found.capturedStart());
    covered = {found.captured(1).toInt(), found.captured(2).toInt()};
  }

  QImage read(QFile&& file) const {
    return file.open(QIODevice::ReadOnly) ? pixelsOf(PictureFile::read(&file, fit())) : QImage();
  }
  QImage read(const QByteArray& sent) const { return pixelsOf(PictureFile::readSent(sent, fit())); }

  QString place;
  QSize covered;

 private:
  PictureFile::Fit fit() const {
    return [this](const QSize& size) {
      return PictureFile::forTheScreen(covered.isEmpty() ? size : coveringSize(size, covered));
    };
  }
  // Returns the picture without its text notes: a picture from outside may have megabytes of them.
  static QImage pixelsOf(const QImage& picture) {
    const QImage image = picture.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    if (image.textKeys().isEmpty()) return image;
    return QImage(image.constBits(), image.width(), image.height(), image.bytesPerLine(), image.format()).copy();
  }
};

}  // namespace

void Assets::setRoot(const QString& folder) {
  root() = folder;
}

QString Assets::file(const QString& path) {
  // Some paths begin with "../", since they are relative to a subfolder of the root.
  return QDir(root()).filePath(path.startsWith("../") ? path.mid(3) : path);
}

bool Assets::isPackaged(const QString& path) {
  return !isAddress(path) && !isFileAddress(path) && QDir::isRelativePath(path);
}

QString PictureLoad::sourceForSize(const QString& source, const QSize& size) {
  return source + QString("#%1x%2").arg(size.width()).arg(size.height());
}

void PictureLoad::start() {
  if (state_ != WAITING) return;
  const Wanted wanted(source);
  if (isAddress(source)) {
    const HttpRequest request{.url = QUrl(wanted.place),
                              .headers = {{"Accept-Encoding", "identity"}},  // compressed data could unpack to any size
                              .longestMs = limits::PICTURE_MS,
                              .maxBytes = limits::PICTURE_BYTES,
                              .lane = Lane::STRANGERS,
                              .onlyReads = true};
    call_ = sendHttp(request, [this, wanted](const HttpReply& reply) {
      if (!reply.ok()) return finish({});
      decodeAside([wanted, data = reply.body] { return wanted.read(data); });
    });
    return;
  }
  // Read regular files only: reading a device or a pipe may never end.
  const auto read = [wanted, file = localFile(wanted.place)] {
    return QFileInfo(file).isFile() ? wanted.read(QFile(file)) : QImage();
  };
  wanted.covered.isValid() ? decodeAside(read) : finish(read());
}

void PictureLoad::close() {
  call_.end();
  dropCallbacks();
}

void PictureLoad::decodeAside(std::function<QImage()> read) {
  inBackground<QImage>(std::move(read), bound([this](const QImage& image) { finish(image); }), Lane::STRANGERS);
}

void PictureLoad::finish(const QImage& image) {
  if (image.isNull() && !isAddress(source)) DLogger::log("no picture at " + source, DLogger::WARN);
  image_ = image;
  state_ = image.isNull() ? FAILED : COMPLETE;
  ended_.call();
}

}  // namespace velmora
