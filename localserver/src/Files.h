#pragma once

#include <QtCore/QJsonDocument>

namespace localserver {

// Returns the folder localserver/files in the source tree, from which the server reads its data and serves files.
QString filesFolder();

// Return the contents of a file in that folder. A missing file or invalid JSON ends the program.
QByteArray contentsOf(const QString& file);
QJsonDocument documentIn(const QString& file);

}  // namespace localserver
