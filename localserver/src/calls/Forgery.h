#pragma once

#include <QtCore/QString>
#include <string>

namespace localserver {

// If set, the servers send this link in place of every link and picture address. In JSON, they also send it in place of
// empty addresses.
inline QString forgedLink;
// If set, every voice message that a customer sends to a merchant has this sound.
inline QByteArray forgedVoice;

QByteArray forgedPage(const QByteArray& page, const QString& link);
std::string forgedMessage(const std::string& message, const QString& link);

}  // namespace localserver
