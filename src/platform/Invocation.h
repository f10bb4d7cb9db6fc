#pragma once

#include <QtCore/QStringList>

#include "runtime/Subscription.h"

namespace velmora {

// Passes on the arguments with which the system starts the app or brings it to the front, for example after a tap on a
// push message. They are kept until there is a listener.
class Invocation {
 public:
  static void tell(const QStringList& arguments);
  [[nodiscard]] static Subscription onInvoke(std::function<void(const QStringList& arguments)> invoked);
};

}  // namespace velmora
