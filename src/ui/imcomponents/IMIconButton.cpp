/*
 * Turns the state of the button into a picture and a face. A change of state leads to
 * commitProperties(), which picks the picture and its opacity, and then to a layout that centres
 * the picture and paints the face. In switch mode, the setters keep the down colour equal to the
 * normal one.
 */
#include "ui/imcomponents/IMIconButton.h"

namespace velmora {

void IMIconButton::setState(const QString& state) {
  IMButtonBase::setState(state);
  invalidateProperties();
}

void IMIconButton::setSwitchMode(bool on) {
  switchMode_ = on;
  // Turning the mode off later leaves the down colour at this value.
  if (on) IMButtonBase::setDownBackgroundColor(normalBackgroundColor());
}

void IMIconButton::setNormalBackgroundColor(QRgb color) {
  IMButtonBase::setNormalBackgroundColor(color);
  if (switchMode_) IMButtonBase::setDownBackgroundColor(color);
}

void IMIconButton::setDownBackgroundColor(QRgb color) {
  IMButtonBase::setDownBackgroundColor(switchMode_ ? normalBackgroundColor() : color);
}

void IMIconButton::createChildren() {
  icon_ = add<IMBitmapImage>();
  mouseChildren = false;
}

void IMIconButton::commitProperties() {
  const bool down = state() == BUTTON_STATE_DOWN;
  const QString& source = down && !downSource_.isEmpty() ? downSource_ : normalSource_;
  // shownSource_ holds what the image was last given, so a pass that ends with the same picture
  // does not set it again.
  if (source != shownSource_) icon_->setSource(shownSource_ = source);
  icon_->setAlpha(down && downSource_.isEmpty() ? 0.6 : 1);
  invalidateLayout();
}

void IMIconButton::measure() {
  setMeasuredSize(getElementPreferredWidth(*icon_) * 2, getElementPreferredHeight(*icon_) * 1.5);
}

void IMIconButton::updateDisplayList(double width, double height) {
  setElementSize(*icon_, NONE, NONE);
  setElementCenter(*icon_, width, height);
  // Without a background, the face is still drawn, but at alpha 0, so that the area around the
  // picture takes taps too.
  drawBackground(width, height, showBackground_ ? 1 : 0);
}

void IMIconButton::mouseEventHandler(TouchEvent& event) {
  if (!switchMode_) return IMButtonBase::mouseEventHandler(event);
  // Only the press toggles; the release is ignored, or it would undo the switch.
  if (event.type() == QLatin1String(TouchEvent::DOWN))
    setState(state() == BUTTON_STATE_DOWN ? BUTTON_STATE_NORMAL : BUTTON_STATE_DOWN);
}

}  // namespace velmora
