#include "runtime/PictureLoad.h"

#include "runtime/Assets.h"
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

}  // namespace

void Assets::setRoot(const QString& folder) {
  root() = folder;
}

QString Assets::file(const QString& path) {
  // Some paths count from a folder beside the pictures'.
  return QDir(root()).filePath(path.startsWith("../") ? path.mid(3) : path);
}

void PictureLoad::start() {
  if (state_ != WAITING) return;
  if (!isAddress(source)) {
    QFile file(localFile(source));
    const QImage image = file.open(QIODevice::ReadOnly) ? PictureFile::read(&file) : QImage();
    if (image.isNull()) DLogger::log("no picture at " + file.fileName(), DLogger::WARN);
    return finish(image);
  }
  HttpRequest request;
  request.url = QUrl(source);
  call_ = sendHttp(request,
                   [this](const HttpReply& reply) { finish(reply.ok() ? PictureFile::read(reply.body) : QImage()); });
}

void PictureLoad::finish(const QImage& image) {
  image_ = image.isNull() ? image : image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
  state_ = image.isNull() ? FAILED : COMPLETE;
  ended_.call();
}

}  // namespace velmora
