/*
 * Draws a bar with a select-all button on the left and an action button on the right. The two
 * sides are driven separately: a change of isSelectAllStatus swaps the icon, and isSelected()
 * swaps the two action buttons, which share one place. No tap is handled here, so the owner has to
 * update both.
 */
#include "ui/widgets/BatchOperateGroup.h"

#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

// Aligns the tick and the button with the margins of the rows above.
constexpr double SELECT_ALL_LEFT = 18, OPERATE_RIGHT = 30;
constexpr Style SELECT_ALL{.normalBackgroundAlpha = 0, .textStyle = &styles::BlackLabel_34};
constexpr Style DISABLED = buttonStyle(0xE0DBD7, 0xE0DBD7, styles::WhiteButtonDisText_34);

}  // namespace

BatchOperateGroup::BatchOperateGroup()
    : allSelectBtn(std::make_shared<Button>(SELECT_ALL, "全选")),
      operateBtn(std::make_shared<Button>(styles::YellowButton_34)),
      operateDisabledBtn(std::make_shared<Button>(DISABLED)) {
  fillWidth(98);
  allSelectBtn->showIcon = true;
  const auto show = [this] {
    allSelectBtn->setIcon(isSelectAllStatus.value() ? "resource3_0/icon/radioSelectd.png"
                                                    : "resource3_0/icon/radioNormal.png");
  };
  show();
  // The notifier runs only on a change, which is why show() is called once before. Its handle is a
  // member, so the notifications end together with the bar that the lambda refers to.
  selectAllShown_ = isSelectAllStatus.addNotifier(show);
  isSelected(false);
}

void BatchOperateGroup::createChildren() {
  Group::createChildren();
  allSelectBtn->setMiddleLeft(SELECT_ALL_LEFT);
  addElement(allSelectBtn);
  for (const auto& button : {operateBtn, operateDisabledBtn}) {
    button->setMiddleRight(OPERATE_RIGHT);
    button->setHeight(70);
    button->setMinSize(220, 0);
    addElement(button);
  }
}

void BatchOperateGroup::isSelected(bool anySelected) {
  operateBtn->setVisible(anySelected);
  operateDisabledBtn->setVisible(!anySelected);
}

void BatchOperateGroup::drawBackground(double width, double height) {
  graphics().drawGround(width, height, 0xFFFFFF);
  graphics().beginFill(0xCCC5C0);
  graphics().drawRect(0, 0, width, 1);
}

}  // namespace velmora
