#pragma once

#include "mvc/Event.h"

namespace velmora {

// Events for the lists of the merchant's own posts. Several modules have such lists.
namespace OwnPostsEvent {
// Makes the lists load the merchant's posts again, for example after a post was published. Not sent if a member changes
// a listed post, for example pushes or deletes it: the list updates the row itself.
inline constexpr Event<> POSTS_CHANGED{"own_posts_changed"};
}  // namespace OwnPostsEvent

}  // namespace velmora
