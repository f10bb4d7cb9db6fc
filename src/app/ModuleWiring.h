#pragma once

#include "runtime/Subscription.h"

namespace velmora {

// Gives the lower modules what they need of the upper ones. It holds as long as the handle.
[[nodiscard]] Subscription wireModules();

}  // namespace velmora
