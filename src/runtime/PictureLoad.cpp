#include "runtime/PictureLoad.h"

#include <QtCore/QBuffer>
#include <QtCore/QRegularExpression>

#include "runtime/Assets.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"
#include "runtime/Http.h"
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

QString localFile(const QString& source) {
  return source.startsWith("file:", Qt::CaseInsensitive) ? QUrl(source).toLocalFile() : Assets::file(source);
}

// What covering() has put together.
struct Wanted {
  explicit Wanted(const QString& source) : place(source) {
    static const QRegularExpression ending("#(\\d{1,5})x(\\d{1,5})$");
    const QRegularExpressionMatch found = ending.match(source);
    if (!found.hasMatch()) return;
    place.truncate(found.capturedStart());
    covered = {found.captured(1).toInt(), found.captured(2).toInt()};
  }

  QImage read(QIODevice&& device) const {
    if (!device.open(QIODevice::ReadOnly)) return {};
    const QImage image = PictureFile::read(&device, [this](const QSize& size) {
      const bool isLarger = !covered.isEmpty() && size.width() > covered.width() && size.height() > covered.height();
      return PictureFile::forTheScreen(isLarger ? size.scaled(covered, Qt::KeepAspectRatioByExpanding) : size);
    });
    return image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
  }

  QString place;
  QSize covered;
};

}  // namespace

void Assets::setRoot(const QString& folder) {
  root() = folder;
}

QString Assets::file(const QString& path) {
  // Some paths count from a folder beside the pictures'.
  return QDir(root()).filePath(path.startsWith("../") ? path.mid(3) : path);
}

QString PictureLoad::covering(const QString& source, const QSize& size) {
  return source + QString("#%1x%2").arg(size.width()).arg(size.height());
}

void PictureLoad::start() {
  if (state_ != WAITING) return;
  const Wanted wanted(source);
  if (isAddress(source)) {
    call_ = sendHttp({.url = QUrl(wanted.place)}, [this, wanted](const HttpReply& reply) {
      if (!reply.ok()) return finish({});
      decodeAside([wanted, data = reply.body]() mutable { return wanted.read(QBuffer(&data)); });
    });
    return;
  }
  const QString file = localFile(wanted.place);
  if (wanted.covered.isValid()) return decodeAside([wanted, file] { return wanted.read(QFile(file)); });
  const QImage image = wanted.read(QFile(file));
  if (image.isNull()) DLogger::log("no picture at " + file, DLogger::WARN);
  finish(image);
}

void PictureLoad::close() {
  call_.end();
  dropCallbacks();
}

void PictureLoad::decodeAside(std::function<QImage()> read) {
  inBackground<QImage>(std::move(read), bound([this](const QImage& image) { finish(image); }));
}

void PictureLoad::finish(const QImage& image) {
  image_ = image;
  state_ = image.isNull() ? FAILED : COMPLETE;
  ended_.call();
}

}  // namespace velmora
