#pragma once

#include "ui/component/Group.h"

namespace velmora {

// The thin red frame that marks a field which is wrong, around a few words or, without any, around the field itself.
// It begins hidden, and takes no touches.
class ErrorTipsForCar : public HGroup {
 public:
  explicit ErrorTipsForCar(const QString& text = {});

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
