#pragma once

#include "ui/badges/CountBadge.h"

namespace velmora {

// A count on a blue disc.
class MessageDigital : public CountBadge {
 public:
  static constexpr double BACKGROUND_WIDTH = 40;  // a design size

  MessageDigital()
      : CountBadge({.height = BACKGROUND_WIDTH,
                    .padding = 4,
                    .digits = {.color = 0xFFFFFF, .size = 22, .fontName = fonts::LIGHT},
                    .ground = 0x28B3EA}) {}

  int msgNum() const { return count(); }
  void setMsgNum(int count) {
    setCount(count);
    if (hidden) setVisible(false);
  }

  bool hidden = false;  // keeps it away from the next count on
};

}  // namespace velmora
