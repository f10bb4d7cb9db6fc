#pragma once

#include <QtCore/QUrl>
#include <functional>

namespace velmora {

// The door for phone numbers from outside: hands one to the device's dialler or to its composer of short messages. Of
// the number as it stands in a text, in full width or not, only the digits, a leading "+", "-" and what parts it from
// an extension ("," ";" "转" "分机", dialled as a pause) count, so that none is a command to the network. Of several
// numbers the first counts. Without a digit, nothing opens.
struct SmsManager {
  // False when there is no number.
  static bool sendMessage(const QString& number);
  // The function runs once the device's dialler has it.
  static bool call(const QString& number, const std::function<void()>& dialled = {});
  // Whether anybody can answer there: a number has three digits at least, and one abroad more behind its 00.
  static bool canCall(const QString& number);
  // The number as a composer takes it, without an extension.
  static QString recipient(const QString& number);
  // The same for a list of them. Its separators stay where they are.
  static QString recipients(const QString& numbers, QChar separator);

  // How links are opened, and whether they were. The platform may set its own, to tell the user when the device has
  // nothing for them.
  static std::function<bool(const QUrl&)> openLink;
};

}  // namespace velmora
