#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QString>
#include <cctype>
#include <string>

namespace velmora {

// Between the fields of protocol messages and the texts of items. An absent field and a null text are the same.

// textOf(message.has_name(), message.name())
inline QString textOf(bool present, const std::string& value) {
  return present ? QString::fromUtf8(value.data(), qsizetype(value.size())) : QString();
}
inline QByteArray bytesOf(bool present, const std::string& value) {
  return present ? QByteArray(value.data(), qsizetype(value.size())) : QByteArray();
}
inline QString hexOf(bool present, const std::string& value) {
  return present ? QString(bytesOf(true, value).toHex().constData()) : QString();
}
inline QString idOf(bool present, quint64 value) {
  return present ? QString::number(value) : QString();
}

// Blanks and colons in the text do not count; with an odd number of digits, a zero goes in front. Any other character
// stands for a zero, so that the digits around it keep their places.
inline std::string bytesOfHex(const QString& text) {
  QByteArray digits;
  for (const QChar sign : text)
    if (!sign.isSpace() && sign != ':') digits += std::isxdigit(uchar(sign.toLatin1())) ? sign.toLatin1() : '0';
  return QByteArray::fromHex(digits).toStdString();
}

}  // namespace velmora
