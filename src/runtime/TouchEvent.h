#pragma once

#include <QtCore/QPointF>

#include "runtime/EventDispatcher.h"

namespace velmora {

// A touch on the screen, or a turn of the mouse wheel. It bubbles. All events of a touch come from the innermost
// element on which it began, or from the one that has taken it over (Stage::takeTouch()).
class TouchEvent : public EventObject {
 public:
  static constexpr char DOWN[] = "mouseDown";
  static constexpr char MOVE[] = "mouseMove";
  static constexpr char UP[] = "mouseUp";
  // The finger left the element that it was put on. Also sent if another element takes over the touch, for example to
  // scroll, or if the element leaves the stage.
  static constexpr char OUT[] = "mouseOut";
  // The element was tapped. Not sent if the finger has left the element or dragged before it was lifted, nor for a
  // stray tap (UserInput.h).
  static constexpr char CLICK[] = "click";
  // The wheel of a mouse was turned. `delta` is in design units.
  static constexpr char WHEEL[] = "mouseWheel";

  TouchEvent(const QString& type, const QPointF& at, double delta = 0)
      : EventObject(type, true, true), stageX(at.x()), stageY(at.y()), delta(delta) {}

  double stageX, stageY, delta;
  QPointF at() const { return {stageX, stageY}; }
};

// A key of the device was pressed. Sent to the listeners of the stage, first to the one with the highest priority.
class KeyEvent : public EventObject {
 public:
  static constexpr char KEY_DOWN[] = "keyDown";
  enum Key { BACK, MENU, ENTER, OTHER };

  explicit KeyEvent(Key key) : EventObject(KEY_DOWN, false, true), key(key) {}
  Key key;
};

}  // namespace velmora
