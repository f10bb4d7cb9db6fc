#pragma once

#include "ui/badges/CountBadge.h"

namespace velmora {

// The red badge of a list row: an unread count, or a plain dot once its digits are hidden.
class IMMessageDigital_Big : public CountBadge {
 public:
  IMMessageDigital_Big()
      : CountBadge({.height = 40, .digits = {.color = 0xFFFFFF, .size = 30, .fontName = fonts::MEDIUM}}) {}

  int messageNumber() const { return count(); }
  void setMessageNumber(int number) { setCount(number); }
  void hideTheInfo() { digits->setVisible(false); }
  void showTheInfo() { digits->setVisible(true); }

 protected:
  void measure() override { setMeasuredSize(count() > 99 ? 60 : 40, 40); }
};

}  // namespace velmora
