#pragma once

#include <QtCore/QString>

#include "runtime/Subscription.h"

namespace velmora {

// Tells the user what the device cannot do, or what it is doing for him now. The shell shows the texts; each also stands
// in the debug log.
class DeviceHint {
 public:
  static void show(const QString& text, bool isDone = false);
  [[nodiscard]] static Subscription onHint(std::function<void(const QString& text, bool isDone)> shown);
};

}  // namespace velmora
