/*
 * Shows a caption on the button's face. The setters store a value and invalidate;
 * commitProperties() then passes text and style to the caption, which measure() sizes the button
 * by and updateDisplayList() centres.
 */
#include "ui/imcomponents/IMButton.h"

namespace velmora {

void IMButton::setState(const QString& state) {
  IMButtonBase::setState(state);
  // The pressed state may need another caption, which commitProperties() chooses.
  invalidateProperties();
}

void IMButton::setLabel(const QString& label) {
  label_ = label;
  invalidateProperties();
}

void IMButton::setLabelSize(int size) {
  labelSize_ = size;
  invalidateProperties();
}

void IMButton::setLabelColor(QRgb color) {
  if (std::exchange(labelColor_, color) != color) invalidateProperties();
}

void IMButton::createChildren() {
  caption_ = add<TextLabel>();
  mouseChildren = false;
}

void IMButton::commitProperties() {
  // Adds full opacity: 0xFFFFFF becomes 0xffffffff.
  caption_->setStyle({.color = 0xff000000 | labelColor_, .sizePx = double(labelSize_)});
  const QString& text = state() == BUTTON_STATE_DOWN && !downLabel_.isEmpty() ? downLabel_ : label_;
  if (text != caption_->block().source()) caption_->setText(text);
  invalidateLayout();
}

void IMButton::measure() {
  // A caption of 40 by 20 gives a button of 60 by 40.
  setMeasuredSize(getElementPreferredWidth(*caption_) * 1.5, getElementPreferredHeight(*caption_) * 2);
}

void IMButton::updateDisplayList(double width, double height) {
  if (width <= 0 || height <= 0) return;
  setElementSize(*caption_, NONE, NONE);
  setElementCenter(*caption_, width, height);
  drawBackground(width, height);
}

}  // namespace velmora
