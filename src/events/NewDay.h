#pragma once

#include "mvc/Event.h"

namespace velmora {

// Tells the screens that a new day has begun, so that they load again what depends on the date. Sent when the app is in
// the foreground and connected to the IM server.
inline constexpr Event<> NEW_DAY{"new_day"};

}  // namespace velmora
