#pragma once

#include <QtCore/QString>

#include "runtime/Subscription.h"

namespace velmora {

// Shows the user a short text about the device, such as "This device has no address book". The listeners of onHint()
// show the text. It is also logged, but without long numbers, which may be phone numbers.
class DeviceHint {
 public:
  // TO_NOTE is for a phone number or a link that the user needs on another device: the text stays until the user closes
  // it.
  enum Kind { WARNING, DONE, TO_NOTE };
  static void show(const QString& text, Kind kind = WARNING);
  [[nodiscard]] static Subscription onHint(std::function<void(const QString& text, Kind kind)> shown);
};

}  // namespace velmora
