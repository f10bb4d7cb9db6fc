#pragma once

#include "ui/component/Button.h"
#include "ui/component/Group.h"

namespace velmora {

// A bar at the bottom of its parent with the main button of the screen, such as to save or to publish.
class SubmitBar : public Group {
 public:
  static constexpr double HEIGHT = 128, MARGIN = 30;

  SubmitBar(const QString& caption, std::function<void()> submit);

  const std::shared_ptr<Button> submitButton;

 protected:
  void drawBackground(double width, double height) override;
};

}  // namespace velmora
