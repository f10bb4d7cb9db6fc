/*
 * Shows a count on a rounded badge that grows with its digits, and hides it while the count is not
 * positive. A changed count updates the text and the visibility at once, while the new width waits
 * for the next measurement.
 */
#include "ui/widgets/MessageDigital.h"

namespace velmora::widgets {
namespace {

constexpr double HEIGHT = 40;
constexpr Style DIGITS{.color = 0xFFFFFF, .size = 26, .fontName = fonts::MEDIUM, .textfieldautosize = "center"};

}  // namespace

MessageDigital::MessageDigital() : label_(std::make_shared<Label>(DIGITS, "0")) {
  setHeight(HEIGHT);
  setVisible(false);
  mouseEnabled = mouseChildren = false;
}

void MessageDigital::setCount(int count) {
  if (std::exchange(count_, count) == count) return;
  label_->setText(QString::number(count));
  setVisible(count > 0);
  invalidateSize();
}

void MessageDigital::measure() {
  // Leaves 10 on each side of the digits, but never makes the badge narrower than it is high:
  // digits 15 wide give 40, not 35, and digits 44 wide give 64.
  setMeasuredSize(std::max(HEIGHT, getElementPreferredWidth(*label_) + 20), HEIGHT);
}

void MessageDigital::layoutContents(double width, double height) {
  const double w = getElementPreferredWidth(*label_), h = getElementPreferredHeight(*label_);
  setElementSize(*label_, w, h);
  setElementPosition(*label_, (width - w) / 2, std::round((height - h) / 2 - 2));
}

void MessageDigital::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xFF5A00);
  graphics().drawRoundRect(0, 0, width, height, height);
  graphics().endFill();
}

}  // namespace velmora::widgets
