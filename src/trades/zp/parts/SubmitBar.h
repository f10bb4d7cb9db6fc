#pragma once

#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// The bar along the bottom of its parent, with the button that the screen leads up to.
class SubmitBar : public Group {
 public:
  static constexpr double HEIGHT = 128, MARGIN = 30;

  SubmitBar(const QString& caption, std::function<void()> submit);

  const std::shared_ptr<Button> submitButton;

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
