#include "ui/widgets/PickerPanel.h"

#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double BAR_HEIGHT = 85;

}  // namespace

PickerPanel::PickerPanel()
    : cancle(std::make_shared<Button>(views::AssistantButtonStyle, "取消")),
      confirm(std::make_shared<Button>(views::AssistantButtonStyle, "确定")),
      spinners(std::make_shared<SpinnerListContainerSkin>()) {
  setPercentWidth(100);
  setHeight(HEIGHT);
}

void PickerPanel::createChildren() {
  Group::createChildren();
  spinners->setPercentWidth(100);
  spinners->setTop(BAR_HEIGHT);
  spinners->setBottom(0);
  addElement(spinners);
  cancle->setLeft(20);
  confirm->setRight(20);
  for (const auto& button : {cancle, confirm}) {
    button->setTop(0);
    button->setHeight(BAR_HEIGHT);
    addElement(button);
  }
}

void PickerPanel::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xFFFFFF);
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(0x40352D);
  graphics().drawRect(0, 0, width, BAR_HEIGHT);
  graphics().endFill();
}

}  // namespace velmora
