#pragma once

#include "runtime/Subscription.h"

namespace velmora {

// Gives the lower rooms what they need of the upper ones. It holds as long as the handle.
[[nodiscard]] Subscription wireRooms();

}  // namespace velmora
