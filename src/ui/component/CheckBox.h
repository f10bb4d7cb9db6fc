#pragma once

#include "ui/component/ToggleButtonBase.h"

namespace velmora {

// A check box with a caption to its right. Its style names two pictures, the empty box (backImageUrl) and the tick
// (frontImageUrl), and the caption's style.
class CheckBox : public ToggleButtonBase {
 public:
  using ToggleButtonBase::ToggleButtonBase;

  const std::shared_ptr<RichBitmapImage> backgroundImage = std::make_shared<RichBitmapImage>();  // the empty box
  const std::shared_ptr<RichBitmapImage> frontImage = std::make_shared<RichBitmapImage>();       // the tick over it

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  Tween fade_;
};

}  // namespace velmora
