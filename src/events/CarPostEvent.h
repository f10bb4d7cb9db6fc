#pragma once

#include "mvc/Event.h"

namespace velmora::CarPostEvent {

// The site has taken a new or an edited car post, or refreshed one.
inline constexpr Event<> POST_TAKEN{"car_post_taken"};

}  // namespace velmora::CarPostEvent
