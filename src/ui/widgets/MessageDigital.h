#pragma once

#include "ui/badges/CountBadge.h"

// Keeps this class apart from the MessageDigital in ui/badges.
namespace velmora::widgets {

// The counter badge of the desks (the trades' first tabs) and of the recruiter's job list. It shows every count in
// full, while other badges show "99+".
class MessageDigital : public CountBadge {
 public:
  MessageDigital()
      : CountBadge({.height = 40,
                    .padding = 10,
                    .digits = {.color = 0xFFFFFF, .size = 26, .fontName = fonts::MEDIUM},
                    .most = std::numeric_limits<int>::max()}) {}
};

}  // namespace velmora::widgets
