/*
 * Produces the small JPEG and its file for the picture classes. run() loads the picture unless it
 * was given one, then scales, flattens, encodes and stores it. The steps share one JpegFile, whose
 * failure starts as LOAD, so that a return before the storing step reports LOAD.
 */
#include "pictures/JpegFile.h"

#include <QtCore/QCryptographicHash>
#include <QtCore/QDir>
#include <QtCore/QSaveFile>

#include "model/ResourceDirectory.h"
#include "model/Settings.h"
#include "pictures/ImageAlchemyProxy.h"
#include "runtime/PictureFile.h"

namespace velmora {
namespace {

// Within limits of 640x640, 1280x960 becomes 640x480. 4000x2 would become 640x0, so expandedTo()
// raises it to 640x1.
QSize fitted(const QSize& size, const QSize& limits) {
  if (size.width() <= limits.width() && size.height() <= limits.height()) return size;
  return size.scaled(limits, Qt::KeepAspectRatio).expandedTo({1, 1});
}

QImage load(const QString& path, const QSize& limits, QString& errorText) {
  QFile file(path);
  if (file.open(QIODevice::ReadOnly))
    return PictureFile::read(
        &file, [&](const QSize& size) { return fitted(size, limits); }, &errorText);
  errorText = file.errorString();
  return {};
}

}  // namespace

JpegFile JpegJob::run() const {
  JpegFile result;
  QImage small = picture.isNull() ? load(source, limits, result.errorText) : picture;
  if (small.isNull()) return result;
  // A picture that the caller passed in has not been scaled yet.
  if (const QSize size = fitted(small.size(), limits); size != small.size())
    small = small.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  // JPEG has no alpha channel, so transparent parts are painted onto white first.
  if (small.hasAlphaChannel()) {
    QImage opaque(small.size(), QImage::Format_RGB32);
    opaque.fill(Qt::white);
    QPainter(&opaque).drawImage(0, 0, small);
    small = opaque;
  }

  result.size = small.size();
  result.data = ImageAlchemyProxy::encode(small, QUALITY);
  if (result.data.isEmpty()) {
    result.errorText = "the picture cannot be encoded";
    return result;
  }
  result.md5 = QString::fromLatin1(QCryptographicHash::hash(result.data, QCryptographicHash::Md5).toHex());
  // The name comes from the encoded bytes: the same JPEG gets the same path, and storing it again
  // replaces the file with equal content.
  result.path = folder + result.md5 + ResourceType::IMAGE_POSTFIX;
  // Without a folder, path is a bare file name, which would end up in the working directory.
  result.errorText = folder.isEmpty() ? "no folder to store the picture in" : storeFile(result.path, result.data);
  result.failure = result.errorText.isEmpty() ? JpegFile::NONE : JpegFile::STORE;
  return result;
}

// cleanPath() drops a trailing slash, so one is added again for run(), which appends the file name
// directly: "/d" and "u1/img/" give "/d/u1/img/".
QString dataFolder(const QString& folder) {
  return folder.isEmpty() ? QString() : QDir::cleanPath(Settings::instance().dataPath() + '/' + folder) + '/';
}

QString storeFile(const QString& path, const QByteArray& data) {
  QDir().mkpath(QFileInfo(path).path());
  // QSaveFile writes to a temporary file that replaces the target in commit(). If an earlier step
  // fails, an existing file at this path stays as it was.
  QSaveFile file(path);
  // Check write() and flush(), too: commit() alone does not notice if the last part did not fit on the disk.
  if (file.open(QIODevice::WriteOnly) && file.write(data) == data.size() && file.flush() && file.commit()) return {};
  return file.errorString();
}

}  // namespace velmora
