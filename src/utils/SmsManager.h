#pragma once

#include <QtCore/QUrl>
#include <functional>

namespace velmora {

// Hands a number to the device's dialler or to its composer of short messages. Of the number as it stands in a text
// only the digits, "+", "-", "*" and "#" count; without any, nothing opens.
struct SmsManager {
  static void sendMessage(const QString& number);
  static void call(const QString& number);

  // How links are opened. The platform may set its own, to tell the user when the device has nothing for them.
  static std::function<void(const QUrl&)> openLink;
};

}  // namespace velmora
