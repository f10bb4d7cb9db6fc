#pragma once

#include <QtGui/QImage>

namespace velmora {

// A picture made small for sending, and the file that holds it.
struct JpegFile {
  enum Failure { NONE, LOAD, STORE };

  Failure failure = LOAD;
  QString errorText;
  QString md5;  // of the bytes, 32 lower-case hex digits
  QByteArray data;
  QString path;
  QSize size;
};

struct JpegJob {
  static constexpr int QUALITY = 80;

  QString source = {};  // the file to read, or
  QImage picture = {};  // the picture itself
  QSize limits;         // larger ones are scaled down to fit, smaller ones stay as they are
  QString folder;       // where the file goes, as dataFolder() gives it

  // Reads, scales, encodes and stores; safe to call in any thread.
  JpegFile run() const;
};

// The full path of a folder that ResourceDirectory names. It stays empty when that refused the uid: then nothing can be
// stored.
QString dataFolder(const QString& folder);

// Writes beside the file first, so that a file of that name is always whole. Makes missing folders. Returns an error
// text, empty when all went well.
QString storeFile(const QString& path, const QByteArray& data);

}  // namespace velmora
