#pragma once

#include "screens/PictureButton.h"

namespace velmora {

// The button to call, at the right end of a job seeker's row. It has a line at its left.
class SeekerCallButton : public PictureButton {
 public:
  static constexpr double WIDTH = 120;

  SeekerCallButton() {
    setPictures("resource3_0/zp/call_normal.png", "resource3_0/zp/call_selected.png");
    setWidth(WIDTH);
    setPercentHeight(100);
  }

 private:
  static constexpr double DIVIDER_MARGIN = 24;  // above and below the line
  static constexpr QRgb DIVIDER_COLOR = 0xE5E1DE;

  void drawBackground(double, double height) override {
    graphics().clear();
    graphics().beginFill(DIVIDER_COLOR);
    graphics().drawRect(0, DIVIDER_MARGIN, 1, height - 2 * DIVIDER_MARGIN);
  }
};

}  // namespace velmora
