#pragma once

#include <QtCore/QString>
#include <string>

namespace localserver {

// While it is set, every link and picture that the servers name is this one, whoever gave it to them; also where they
// name none.
inline QString forgedLink;
// While it is set, whoever speaks to a merchant says this.
inline QByteArray forgedVoice;

QByteArray forgedPage(const QByteArray& page, const QString& link);
std::string forgedMessage(const std::string& message, const QString& link);

}  // namespace localserver
