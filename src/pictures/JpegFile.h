#pragma once

#include <QtGui/QImage>

namespace velmora {

// A picture that was made small for sending, and the file in which it is stored.
struct JpegFile {
  enum Failure { NONE, LOAD, STORE };

  Failure failure = LOAD;
  QString errorText;
  QString md5;  // md5 of data, 32 lower-case hex digits
  QByteArray data;
  QString path;
  QSize size;
};

struct JpegJob {
  static constexpr int QUALITY = 80;

  QString source = {};  // the file to read, if picture is null
  QImage picture = {};  // the picture to use instead of a file
  QSize limits;         // larger pictures are scaled down to fit, smaller ones keep their size
  QString folder;       // the folder for the new file, as dataFolder() returns it

  // Reads, scales, encodes and stores the picture. Can be called in any thread.
  JpegFile run() const;
};

// Returns the full path of a folder that comes from ResourceDirectory. If `folder` is empty, so is the result, and
// nothing may be stored: ResourceDirectory returns an empty folder for an invalid user id.
QString dataFolder(const QString& folder);

// Stores the data in a file, and creates missing folders. The file is never left half written. Returns an error text,
// which is empty on success.
QString storeFile(const QString& path, const QByteArray& data);

}  // namespace velmora
