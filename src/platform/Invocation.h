#pragma once

#include <QtCore/QStringList>

#include "runtime/Subscription.h"

namespace velmora {

// The system starts the app, or brings it to the front, with arguments: a tap on a push message does. What comes before
// anybody listens waits for the first who does.
class Invocation {
 public:
  static void tell(const QStringList& arguments);
  [[nodiscard]] static Subscription onInvoke(std::function<void(const QStringList& arguments)> invoked);
};

}  // namespace velmora
