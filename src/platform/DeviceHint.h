#pragma once

#include <QtCore/QString>

#include "runtime/Subscription.h"

namespace velmora {

// Tells the user what the device cannot do, or what it is doing for him now. The shell shows the texts; each also
// stands in the debug log.
class DeviceHint {
 public:
  // TO_NOTE names a number or an address that he takes to another device: it stays until he closes it.
  enum Kind { WARNING, DONE, TO_NOTE };
  static void show(const QString& text, Kind kind = WARNING);
  [[nodiscard]] static Subscription onHint(std::function<void(const QString& text, Kind kind)> shown);
};

}  // namespace velmora
