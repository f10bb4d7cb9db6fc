#pragma once

#include <QtCore/QUrl>

namespace velmora {

// The address that takes a chat picture from one uid to another.
QUrl chatPictureUrl(const QString& from, const QString& to, qint64 timeMs, const QString& md5, qsizetype length);

}  // namespace velmora
