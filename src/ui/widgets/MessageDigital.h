#pragma once

#include "ui/badges/CountBadge.h"

// The widgets of the desks whose names other modules use for something else.
namespace velmora::widgets {

// The counter badge of a desk, which shows every count in full.
class MessageDigital : public CountBadge {
 public:
  MessageDigital()
      : CountBadge({.height = 40,
                    .padding = 10,
                    .digits = {.color = 0xFFFFFF, .size = 26, .fontName = fonts::MEDIUM},
                    .most = std::numeric_limits<int>::max()}) {}
};

}  // namespace velmora::widgets
