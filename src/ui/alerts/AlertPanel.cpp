#include "ui/alerts/AlertPanel.h"

#include "runtime/Units.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr Style CAPTION{.color = 0xF0A422, .size = 35, .textfieldautosize = "center"};

}  // namespace

AlertPanel::AlertPanel() {
  setMaxSize(PopUpManager::DIALOG_WIDTH, 1e9);
}

void AlertPanel::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, ELLIPSE_SIZE, 0xFFFFFF);
  graphics().endFill();
}

AlertButtonRow::AlertButtonRow(double height) {
  fillWidth(height);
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
  button->fillParent();
  addElement(button);
}

// Makes the buttons equally wide. If a caption would not fit then, buttons with a longer caption get more of the width.
void AlertButtonRow::layoutContents(double width, double) {
  double widest = 0, together = 0;
  for (int i = 0; i < numChildren(); ++i) {
    widest = std::max(widest, childAt(i)->measuredWidth());
    together += childAt(i)->measuredWidth();
  }
  const bool equal = (widest + gap()) * numChildren() <= width;
  for (int i = 0; i < numChildren(); ++i)
    childAt(i)->setPercentWidth(equal ? 100 : 100 * childAt(i)->measuredWidth() / together);
}

void AlertButtonRow::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xE0DBD7);
  // Draws the hair line one whole device pixel above the buttons. If it were any closer, the buttons would cover it.
  graphics().drawRect(0, -fromPixels(1), width, fromPixels(1));
  for (int i = 1; i < numChildren(); ++i) graphics().drawRect(childAt(i)->x() - 1, 0, 1, height);
}

}  // namespace velmora
