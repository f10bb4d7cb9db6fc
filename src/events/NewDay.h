#pragma once

#include "mvc/Event.h"

namespace velmora {

// Since he last looked another day has begun: what tells of a day is read anew. Only while he looks, and has a line.
inline constexpr Event<> NEW_DAY{"new_day"};

}  // namespace velmora
