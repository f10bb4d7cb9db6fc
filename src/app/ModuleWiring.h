#pragma once

#include "runtime/Subscription.h"

namespace velmora {

// Connects modules that cannot include each other: for example, utils gets a function that returns the login cookie.
// Also shows the hints of DeviceHint until the returned subscription is destroyed.
[[nodiscard]] Subscription wireModules();

}  // namespace velmora
