#include "ui/alerts/AlertPanel.h"

namespace velmora {
namespace {

constexpr Style CAPTION{.color = 0xF0A422, .size = 35, .textfieldautosize = "center"};

}  // namespace

void AlertPanel::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xFFFFFF);
  graphics().drawRoundRect(0, 0, width, height, ELLIPSE_SIZE);
  graphics().endFill();
}

AlertButtonRow::AlertButtonRow(double height) {
  setPercentWidth(100);
  setHeight(height);
  setGap(1);
}

Style AlertButtonRow::buttonStyle(bool first, bool last) {
  return {.normalBackgroundColor = 0xFFFFFF,
          .downBackgroundColor = 0xE0DBD7,
          .ellipseSize = int(AlertPanel::ELLIPSE_SIZE),
          .bottomRightRound = last,
          .bottomLeftRound = first,
          .textStyle = &CAPTION};
}

void AlertButtonRow::addButton(const std::shared_ptr<Button>& button) {
  button->fixLabelLength = true;
  button->setPercentWidth(100);
  button->setPercentHeight(100);
  addElement(button);
}

void AlertButtonRow::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xE0DBD7);
  graphics().drawRect(0, -1, width, 1);
  for (int i = 1; i < numChildren(); ++i) graphics().drawRect(childAt(i)->x() - 1, 0, 1, height);
  graphics().endFill();
}

}  // namespace velmora
