#include "ui/component/ToggleButtonBase.h"

namespace velmora {

ToggleButtonBase::ToggleButtonBase() {
  addEventListener(TouchEvent::CLICK, listener(this, &ToggleButtonBase::onClick));
}

void ToggleButtonBase::setSelected(bool selected) {
  if (selected != this->selected()) setState(selected ? BUTTON_DOWN : BUTTON_NORMAL);
}

void ToggleButtonBase::onClick(TouchEvent&) {
  if (disable()) return;
  setSelected(!selected());
  dispatchEvent(EventObject(EventObject::CHANGE));
}

// Keeps the current background colour, which Button::commitProperties() would replace at once. drawBackground() then
// fades from this colour to the new one.
void ToggleButtonBase::commitProperties() {
  const QRgb face = _backgroundColor;
  Button::commitProperties();
  if (_state == BUTTON_DISABLE || !style() || !style()->downBackgroundColor) return;
  if (initialized())
    _backgroundColor = face;
  else if (selected())
    _backgroundColor = *style()->downBackgroundColor;
}

void ToggleButton::setState(const QString& state) {
  ToggleButtonBase::setState(state);
  invalidateProperties();
}

void ToggleButton::commitProperties() {
  ToggleButtonBase::commitProperties();
  if (selected() && style() && style()->textDownStyle) _textDisplay->setStyle(*style()->textDownStyle);
}

}  // namespace velmora
