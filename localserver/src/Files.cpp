/*
 * Reads data files whole and ends the program if one cannot be used, so that callers need no
 * checks.
 */
#include "localserver/Files.h"

#include <QtCore/QFile>

namespace localserver {

QString filesFolder() {
  return LOCALSERVER_FILES;
}

QByteArray contentsOf(const QString& file) {
  QFile found(filesFolder() + "/" + file);
  if (!found.open(QIODevice::ReadOnly)) qFatal("%s: %s", qPrintable(file), qPrintable(found.errorString()));
  return found.readAll();
}

QJsonDocument documentIn(const QString& file) {
  QJsonParseError error;
  const QJsonDocument document = QJsonDocument::fromJson(contentsOf(file), &error);
  // Without this check, broken JSON would pass as an empty document.
  if (error.error != QJsonParseError::NoError) qFatal("%s: %s", qPrintable(file), qPrintable(error.errorString()));
  return document;
}

}  // namespace localserver
