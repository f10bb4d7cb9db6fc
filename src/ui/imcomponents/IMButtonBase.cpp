/*
 * Turns touches into the button's state and paints the face in the colour of that state. The state
 * is set before any repaint, since drawBackground() reads it.
 */
#include "ui/imcomponents/IMButtonBase.h"

#include "runtime/Stage.h"

namespace velmora {

IMButtonBase::IMButtonBase() {
  mouseEnabled = mouseChildren = true;
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, listener(this, &IMButtonBase::onTouch));
}

void IMButtonBase::mouseEventHandler(TouchEvent& event) {
  if (stage()) stage()->setFocus(this);
  // Anything but DOWN ends the pressed state, so OUT releases the button just as UP does.
  setState(event.type() == QLatin1String(TouchEvent::DOWN) ? BUTTON_STATE_DOWN : BUTTON_STATE_NORMAL);
}

void IMButtonBase::drawBackground(double width, double height, double alpha) {
  Graphics& face = graphics();
  face.clear();
  face.noLine();
  if (showBorder_) face.lineStyle(1, borderColor_, alpha);
  face.beginFill(state_ == BUTTON_STATE_DOWN ? downBackgroundColor_ : normalBackgroundColor_, alpha);
  face.drawRoundRect(0, 0, width, height, backgroundRadius_);
  face.endFill();
}

}  // namespace velmora
