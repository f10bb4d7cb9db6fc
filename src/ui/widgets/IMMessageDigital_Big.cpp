/*
 * Shows a number as white digits on a coloured shape, and hides itself while the number is not
 * positive. The setter only stores the number and asks for a commit pass, which sets the text and
 * the visibility. That pass then asks for a new measurement and a redraw, since the size and the
 * shape also depend on the number.
 */
#include "ui/widgets/IMMessageDigital_Big.h"

namespace velmora {
namespace {

constexpr Style BIG_DIGITS{.color = 0xFFFFFF, .size = 30, .fontName = fonts::MEDIUM, .textfieldautosize = "center"};

}  // namespace

IMMessageDigital_Big::IMMessageDigital_Big() : digits_(std::make_shared<Label>(BIG_DIGITS)) {
  setVisible(false);
  mouseEnabled = mouseChildren = false;
}

void IMMessageDigital_Big::setMessageNumber(int number) {
  if (std::exchange(messageNumber_, number) != number) invalidateProperties();
}

void IMMessageDigital_Big::commitProperties() {
  Component::commitProperties();
  // The limit is applied here, not in the setter: after a call with -3 the field holds -3 until
  // this pass makes it 0.
  messageNumber_ = std::max(0, messageNumber_);
  setVisible(messageNumber_ > 0);
  digits_->setText(wide() ? "99+" : QString::number(messageNumber_));
  invalidateSize();
  invalidateDisplayList();
}

void IMMessageDigital_Big::measure() {
  setMeasuredSize(wide() ? 60 : 40, 40);
}

void IMMessageDigital_Big::layoutContents(double width, double height) {
  const double w = getElementPreferredWidth(*digits_), h = getElementPreferredHeight(*digits_);
  setElementSize(*digits_, w, h);
  // A label's text begins 2 below its top.
  setElementPosition(*digits_, (width - w) / 2, std::round((height - h) / 2 - 2));
}

void IMMessageDigital_Big::drawBackground(double width, double height) {
  graphics().clear();
  graphics().beginFill(0xFF5A00);
  wide() ? graphics().drawRoundRect(0, 0, width, height, 0.75 * width) : graphics().drawEllipse(0, 0, width, width);
  graphics().endFill();
}

}  // namespace velmora
