#pragma once

#include "mvc/Event.h"

namespace velmora::CarPostEvent {

// Sent when the site has accepted a new or an edited car post, or has refreshed the post of a member.
inline constexpr Event<> POST_TAKEN{"car_post_taken"};

}  // namespace velmora::CarPostEvent
