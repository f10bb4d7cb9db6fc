#pragma once

#include "mvc/Event.h"

namespace velmora {

// What he wanted to change or to open may be gone, or closed: the lists read themselves anew.
inline constexpr Event<> CHANGE_REFUSED{"change_refused"};

}  // namespace velmora
