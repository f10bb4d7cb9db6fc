#pragma once

#include <QtCore/QUrl>
#include <functional>

namespace velmora {

// Passes a phone number to the device's dialler or short message app. The number may come from a stranger, so only
// digits, a leading "+", "-" and an extension are passed on: with "*" or "#", it could change settings at the phone
// company. If the text has several numbers, the first one is used.
struct SmsManager {
  // Opens the short message app. Returns false only if `number` contains no digits.
  static bool sendMessage(const QString& number);
  // Opens the dialler, and calls `dialled` if that was possible. Returns false only if the text has no number.
  static bool call(const QString& number, const std::function<void()>& dialled = {});
  // Whether the text has enough digits for a phone number: 3, or 7 if it begins with 00, as numbers abroad do.
  static bool canCall(const QString& number);
  // Returns the number as the recipient of a short message, without an extension.
  static QString recipient(const QString& number);
  // Returns a list of numbers with each one changed as by recipient(). The separators stay as they are.
  static QString recipients(const QString& numbers, QChar separator);

  // Opens a link with the device's app for it, and returns whether that was possible. In production, this is
  // DeviceLinks::handOver(), which also tells the user if no app can open the link.
  static std::function<bool(const QUrl&)> openLink;
};

}  // namespace velmora
