/*
 * Draws a square box with a tick and places a caption beside it. A click flips the state through
 * setState(), which redraws the box and reports the change. Changes to the caption go through
 * commitProperties() instead, which restyles the label and asks for a new layout.
 */
#include "ui/imcomponents/IMCheckBox.h"

namespace velmora {

IMCheckBox::IMCheckBox() {
  mouseEnabled = mouseChildren = true;
  addEventListener(TouchEvent::CLICK, listener(this, &IMCheckBox::onClick));
}

void IMCheckBox::setState(const QString& state) {
  // Setting the current state again sends no event. Otherwise the new state is stored before the
  // event goes out, so a listener that calls selected() sees the new value.
  if (state == state_) return;
  state_ = state;
  invalidateDisplayList();
  dispatchEvent(EventObject(EventObject::CHANGE));
}

void IMCheckBox::setLabel(const QString& label) {
  if (label == label_) return;
  label_ = label;
  invalidateProperties();
}

void IMCheckBox::setLabelColor(QRgb color) {
  if (std::exchange(labelColor_, color) != color) invalidateProperties();
}

void IMCheckBox::createChildren() {
  caption_ = add<TextLabel>();
}

void IMCheckBox::commitProperties() {
  caption_->setStyle({.color = 0xff000000 | labelColor_, .sizePx = 24, .maxLines = 1});
  caption_->setText(label_);
  invalidateLayout();
}

void IMCheckBox::measure() {
  const double side = 28;
  setMeasuredSize(side + (label_.isEmpty() ? 0 : getElementPreferredWidth(*caption_)), side);
}

void IMCheckBox::updateDisplayList(double, double side) {
  // All sizes follow from the height: at 28, the caption starts at x = 33.6, and the tick runs
  // from (5.6, 16.8) through (11.2, 22.4) to (22.4, 8.4).
  setElementSize(*caption_, NONE, NONE);
  setElementPosition(*caption_, 1.2 * side, (side - getElementPreferredHeight(*caption_)) * 0.5);
  Graphics& face = graphics();
  face.drawRoundGround(side, side, 4, selected() ? selectedBackgroundColor_ : normalBackgroundColor_);
  face.endFill();
  face.lineStyle(0.15 * side, selected() ? selectedFlagColor_ : normalFlagColor_);
  face.moveTo(0.2 * side, 0.6 * side);
  face.lineTo(0.4 * side, 0.8 * side);
  face.lineTo(0.8 * side, 0.3 * side);
}

}  // namespace velmora
