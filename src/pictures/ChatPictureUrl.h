#pragma once

#include <QtCore/QUrl>

namespace velmora {

// Returns the address for uploading a chat picture. `from` is the sender's uid, `to` the receiver's.
QUrl chatPictureUrl(const QString& from, const QString& to, qint64 timeMs, const QString& md5, qsizetype length);

}  // namespace velmora
