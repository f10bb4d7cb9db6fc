#pragma once

#include "ui/component/Button.h"
#include "ui/imcomponents/SpinnerListContainerSkin.h"

namespace velmora {

// The base of the pickers in which the user turns wheels to choose something. The bar above the wheels has a cancel and
// a confirm button.
class PickerPanel : public Group {
 public:
  static constexpr double HEIGHT = 455;
  static constexpr char CANCEL[] = "cancel";

  // Sets the title between the two buttons.
  void setTitle(const QString& title) { title_->setText(title); }
  // Shows the picker as a pop-up that rises from the bottom.
  void show();

  const std::shared_ptr<Button> cancle, confirm;

 protected:
  explicit PickerPanel(std::shared_ptr<SpinnerListContainerSkin> wheels = std::make_shared<SpinnerListContainerSkin>());
  void createChildren() override;
  void drawBackground(double width, double height) override;

  const std::shared_ptr<SpinnerListContainerSkin> spinners;

 private:
  const std::shared_ptr<Label> title_;
};

}  // namespace velmora
