#pragma once

#include "ui/component/Group.h"

namespace velmora {

// A thin red frame that marks invalid input; hidden until setShown(true) is called. With a `text`, the frame surrounds
// this error text. Without a text, place the frame around the field itself.
class ErrorTipsForCar : public HGroup {
 public:
  explicit ErrorTipsForCar(const QString& text = {});

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
