#pragma once

#include "mvc/Event.h"

namespace velmora {

// Since he last looked another day has begun: what tells of a day is read anew. Only while he looks, and has a line.
inline constexpr Event<> NEW_DAY{"new_day"};

// He is back at the app or on the main screen, and may have spent something on another device: who shows a figure reads
// it anew, in silence, and keeps it if that fails.
inline constexpr Event<> FIGURES_AGED{"figures_aged"};

}  // namespace velmora
