#pragma once

#include "ui/imcomponents/IMGroup.h"

namespace velmora {

// A row of the older kit. Unlike its gap, the room at its sides keeps fractions of a pixel.
class IMHGroup : public IMBoxGroup {
 public:
  IMHGroup() : IMBoxGroup(BoxLayout::HORIZONTAL) {}

  void im_scalePaddingLeft(double padding) { pad(box().paddingLeft, padding); }
  void im_scalePaddingRight(double padding) { pad(box().paddingRight, padding); }

 private:
  void pad(double& field, double padding) {
    field = padding * scale;
    invalidateSize();
    invalidateDisplayList();
  }
};

}  // namespace velmora
