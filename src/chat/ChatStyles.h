#pragma once

#include "ui/styles/Style.h"

// The styles that only the chat uses.
namespace velmora::views {

inline constexpr Style NewFriendListRenderCategoryStyle{.color = 0x40352D, .size = 35, .fontName = fonts::LIGHT};
inline constexpr Style NewFriendListRenderInfoStyle{.color = 0x99928D, .size = 30, .fontName = fonts::HELVETICA};
inline constexpr Style RecentContactsLabelStyle{.color = 0x40352D, .size = 35, .fontName = fonts::HELVETICA};

}  // namespace velmora::views
