/*
 * Sets up the tab bar and the ringed number on a tab. Each change of the number goes through
 * setInfoNumber(), which keeps text and visibility in step: at 0 the label disappears together
 * with its ring.
 */
#include "house/owners/QFYHouseListViewTab.h"

namespace velmora {
namespace {

constexpr QRgb TAB_GROUND = 0x473D34, TAB_TEXT = 0xC7BFB3, RING_COLOR = 0xE49E27;
constexpr double RING_SIZE = 44, RING_WIDTH = 2, RING_OFFSET = 98, TEXT_LIFT = -2;
constexpr Style COUNT{.color = RING_COLOR, .size = 28, .fontName = fonts::HELVETICA};

class InfoLabel : public Label {
 public:
  InfoLabel() : Label(COUNT) {}

 protected:
  void drawBackground(double width, double height) override {
    // Without this, each redraw would add another circle to the last.
    graphics().clear();
    graphics().lineStyle(RING_WIDTH, RING_COLOR);
    // The stroke is centered on the radius, so 21 plus half of the 2 wide line gives an outer size
    // of 44. Subtracting TEXT_LIFT moves the ring back down by 2, to the middle of the tab, while
    // the number stays raised.
    graphics().drawCircle(width / 2, height / 2 - TEXT_LIFT, (RING_SIZE - RING_WIDTH) / 2);
  }
};

}  // namespace

QFYIMTabItem::QFYIMTabItem(const QString& text) : infoLabel(add<InfoLabel>()) {
  fillParent();
  iconText = text;
  iconTextSize = 32;
  iconTextColorNormal = TAB_TEXT;
  infoLabel->setHorizontalCenter(RING_OFFSET);
  infoLabel->setVerticalCenter(TEXT_LIFT);
  clearInfo();
}

void QFYIMTabItem::setInfoNumber(int number) {
  infoNumber_ = number;
  infoLabel->setText(QString::number(number));
  infoLabel->setVisible(number > 0);
}

QFYHouseListViewTab::QFYHouseListViewTab() {
  setBackgroundColor(TAB_GROUND);
  setGap(0);
  setSides(0);
  setBottom(0);
  setHeight(HEIGHT);
}

}  // namespace velmora
