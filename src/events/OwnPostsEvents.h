#pragma once

#include "mvc/Event.h"

namespace velmora {

// What the lists of the merchant's own posts hear, in whatever module they stand.
namespace OwnPostsEvent {
// One was published or refreshed, or pushed by the screen that follows.
inline constexpr Event<> POSTS_CHANGED{"own_posts_changed"};
}  // namespace OwnPostsEvent

}  // namespace velmora
