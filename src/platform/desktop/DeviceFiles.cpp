#include "platform/desktop/DeviceFiles.h"

#include "model/Settings.h"
#include "runtime/DLogger.h"

namespace velmora {

QString DeviceFiles::path(const QString& name) {
  return Settings::instance().dataPath() + "/device/" + name;
}

QJsonDocument DeviceFiles::read(const QString& name) {
  const QString& spare = Settings::instance().deviceFolder;
  QFile file(spare.isEmpty() || QFile::exists(path(name)) ? path(name) : QDir(spare).filePath(name));
  // Read regular files only: opening a pipe would block until another program writes to it.
  if (!QFileInfo(file).isFile() || !file.open(QIODevice::ReadOnly)) return {};
  QJsonParseError error;
  const auto document = QJsonDocument::fromJson(file.readAll(), &error);
  if (document.isNull())
    DLogger::log(QString("%1, byte %2: %3").arg(file.fileName()).arg(error.offset).arg(error.errorString()),
                 DLogger::WARN);
  return document;
}

}  // namespace velmora
