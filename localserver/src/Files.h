#pragma once

#include <QtCore/QJsonDocument>

namespace localserver {

// localserver/files in the source tree: what the server reads and serves.
QString filesFolder();

// Of one of them. They are ours: a mistake there ends the server at once.
QByteArray contentsOf(const QString& file);
QJsonDocument documentIn(const QString& file);

}  // namespace localserver
