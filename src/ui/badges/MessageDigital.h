#pragma once

#include "ui/badges/CountBadge.h"

namespace velmora {

// A count on a blue disc.
class MessageDigital : public CountBadge {
 public:
  static constexpr double BACKGROUND_WIDTH = 40;  // in design units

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

  bool hidden = false;  // if true, each call of setMsgNum() hides the badge
};

}  // namespace velmora
