#pragma once

#include "ui/component/Button.h"
#include "ui/imcomponents/SpinnerListContainerSkin.h"

namespace velmora {

// What the pickers with wheels have in common: full width, a dark bar with a cancel and a confirm button, and the
// wheels below it.
class PickerPanel : public Group {
 public:
  static constexpr double HEIGHT = 455;
  static constexpr char CANCEL[] = "cancel";

  // Between the buttons.
  void setTitle(const QString& title) { title_->setText(title); }
  // As a pop-up that rises from the bottom.
  void show();

  const std::shared_ptr<Button> cancle, confirm;

 protected:
  explicit PickerPanel(std::shared_ptr<SpinnerListContainerSkin> wheels = std::make_shared<SpinnerListContainerSkin>());
  void createChildren() override;
  void drawBackground(double width, double height) override;

  // The wheels go in here.
  const std::shared_ptr<SpinnerListContainerSkin> spinners;

 private:
  const std::shared_ptr<Label> title_;
};

}  // namespace velmora
