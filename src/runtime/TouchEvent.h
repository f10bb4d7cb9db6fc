#pragma once

#include <QtCore/QPointF>

#include "runtime/EventDispatcher.h"

namespace velmora {

// The finger on the screen. It bubbles from the innermost element under it.
class TouchEvent : public EventObject {
 public:
  static constexpr char DOWN[] = "mouseDown";
  static constexpr char MOVE[] = "mouseMove";
  static constexpr char UP[] = "mouseUp";
  // The finger left the element that it was put on, or a movement such as scrolling took it over.
  static constexpr char OUT[] = "mouseOut";
  // Put down and lifted on the same element, without a movement in between.
  static constexpr char CLICK[] = "click";
  // The wheel of a desktop's mouse; delta is in pixels.
  static constexpr char WHEEL[] = "mouseWheel";

  TouchEvent(const QString& type, const QPointF& at, double delta = 0)
      : EventObject(type, true, true), stageX(at.x()), stageY(at.y()), delta(delta) {}

  double stageX, stageY, delta;
  QPointF at() const { return {stageX, stageY}; }
};

// A key of the device, told to the listeners of the stage by falling priority.
class KeyEvent : public EventObject {
 public:
  static constexpr char KEY_DOWN[] = "keyDown";
  enum Key { BACK, MENU, ENTER, OTHER };

  explicit KeyEvent(Key key) : EventObject(KEY_DOWN, false, true), key(key) {}
  Key key;
};

}  // namespace velmora
