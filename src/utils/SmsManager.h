#pragma once

#include <QtCore/QUrl>
#include <functional>

namespace velmora {

// The door for phone numbers from outside: hands one to the device's dialler or to its composer of short messages. Of
// the number as it stands in a text only the digits, a leading "+", "-" and "," (a pause) count, so that none is a
// command to the network. Digits may be typed in full width. Without any, nothing opens.
struct SmsManager {
  // False when nothing opens.
  static bool sendMessage(const QString& number);
  static bool call(const QString& number);
  // The same for a list of recipients. Its separators stay where they are.
  static QString recipients(const QString& numbers, QChar separator);

  // How links are opened. The platform may set its own, to tell the user when the device has nothing for them.
  static std::function<void(const QUrl&)> openLink;
};

}  // namespace velmora
