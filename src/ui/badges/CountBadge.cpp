/*
 * Draws a number on a ground with round ends, in a size that follows the digits. `setCount()`
 * picks the text and the visibility, then requests a layout.
 */
#include "ui/badges/CountBadge.h"

namespace velmora {

CountBadge::CountBadge(const Look& look) : digits(add<Label>(look.digits)), look_(look) {
  setVisible(false);
  mouseEnabled = mouseChildren = false;
}

void CountBadge::setCount(int count) {
  count = std::max(0, count);
  if (std::exchange(count_, count) == count) return;
  setVisible(count > 0);
  // With `most` at 99, 99 shows as "99" and 100 as "99+".
  if (count > 0) digits->setText(count > look_.most ? QString::number(look_.most) + '+' : QString::number(count));
  invalidateLayout();
}

void CountBadge::measure() {
  // Short texts keep the badge round: with height 30 and padding 8, digits 12 wide give 30, and
  // digits 24 wide give 40.
  setMeasuredSize(std::max(look_.height, getElementPreferredWidth(*digits) + 2 * look_.padding), look_.height);
}

void CountBadge::layoutContents(double width, double height) {
  const double w = getElementPreferredWidth(*digits), h = getElementPreferredHeight(*digits);
  setElementSize(*digits, w, h);
  // Moves the digits up by 2, because a label's text begins 2 below the label's top.
  setElementPosition(*digits, (width - w) / 2, std::round((height - h) / 2 - 2));
}

void CountBadge::drawBackground(double width, double height) {
  graphics().drawRoundGround(width, height, height, look_.ground);
}

}  // namespace velmora
