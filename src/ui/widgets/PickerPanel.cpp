/*
 * Lays out a pop-up with a dark bar at the top, which holds two buttons and a title, and wheels in
 * the space below. A derived picker can pass its own wheels to the constructor. The buttons get no
 * listeners here.
 */
#include "ui/widgets/PickerPanel.h"

#include "ui/core/PopUpManager.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double BAR_HEIGHT = 85, TITLE_MARGIN = 150;
constexpr Style PICKER_TITLE{
    .color = 0xFFFFFF, .size = 32, .fontName = fonts::LIGHT, .textfieldautosize = "center", .maxLines = 1};

}  // namespace

PickerPanel::PickerPanel(std::shared_ptr<SpinnerListContainerSkin> wheels)
    : cancle(std::make_shared<Button>(views::AssistantButtonStyle, "取消")),
      confirm(std::make_shared<Button>(views::AssistantButtonStyle, "确定")),
      spinners(std::move(wheels)),
      title_(std::make_shared<Label>(PICKER_TITLE)) {
  fillWidth(HEIGHT);
}

void PickerPanel::createChildren() {
  Group::createChildren();
  // The wheels get what the bar leaves free: 455 - 85 = 370 of the panel's height.
  spinners->fillBetween(BAR_HEIGHT, 0);
  addElement(spinners);
  cancle->setLeft(20);
  confirm->setRight(20);
  for (const auto& button : {cancle, confirm}) {
    button->setTop(0);
    button->setHeight(BAR_HEIGHT);
    addElement(button);
  }
  // The title needs a group as high as the bar, since it would otherwise be centred in the whole
  // panel. The group's side margins keep a long title away from the buttons.
  const auto titlePlace = add<Group>();
  titlePlace->setSides(TITLE_MARGIN);
  titlePlace->setHeight(BAR_HEIGHT);
  title_->setPercentWidth(100);
  title_->setVerticalCenter(0);
  titlePlace->addElement(title_);
}

void PickerPanel::show() {
  PopUpManager::getInstance().showWindow(std::static_pointer_cast<Element>(shared_from_this()),
                                         PopUpManager::POPUP_ALIGN_BOTTOM, PopUpManager::MOTION_SLIDE_FROM_DOWN);
}

void PickerPanel::drawBackground(double width, double height) {
  // The white ground must be drawn before the bar, or it would cover it.
  graphics().drawGround(width, height, 0xFFFFFF);
  graphics().beginFill(0x40352D);
  graphics().drawRect(0, 0, width, BAR_HEIGHT);
}

}  // namespace velmora
