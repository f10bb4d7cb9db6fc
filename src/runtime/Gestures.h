#pragma once

#include "runtime/Clock.h"
#include "runtime/TouchEvent.h"

namespace velmora {

class Element;

// A movement that was recognised on an element. It is sent from that element and does not bubble.
class GestureEvent : public EventObject {
 public:
  GestureEvent(const QString& type, const QPointF& at, double offsetX = 0)
      : EventObject(type), at(at), offsetX(offsetX) {}
  QPointF at;      // in coordinates of the stage
  double offsetX;  // how far a swipe went to the right, or (negative) to the left; 0 if it was vertical
};

// Base of the classes that recognise a gesture. It follows the touches on its element until it is destroyed. An element
// creates its own gestures in createChildren(): in its constructor, this would throw an Error.
class Gesture : public CallbackOwner {
 public:
  virtual ~Gesture();
  Gesture(const Gesture&) = delete;
  Gesture& operator=(const Gesture&) = delete;
  void setEnabled(bool enabled);
  bool enabled() const { return enabled_; }

 protected:
  explicit Gesture(Element* target);
  virtual void begin(const QPointF&) {}
  virtual void moved(const QPointF&) {}
  virtual void end(const QPointF&) {}
  std::shared_ptr<Element> target() const;
  void send(const GestureEvent& event);

  QPointF start;
  qint64 startTicks = 0;

 private:
  void onTouch(TouchEvent& event);
  void listen(bool on);
  std::weak_ptr<Element> target_;
  bool enabled_ = false, down_ = false;
};

// Recognises a quick movement in any direction.
class SwipeGesture : public Gesture {
 public:
  static constexpr char SWIPE[] = "gestureSwipe";
  SwipeGesture(Element* target, double minOffset = 30, double minVelocity = 1)
      : Gesture(target), minOffset_(minOffset), minVelocity_(minVelocity) {}

 protected:
  void end(const QPointF& at) override;

 private:
  double minOffset_, minVelocity_;  // the offset in design units, the velocity in units per millisecond
};

// Recognises a tap anywhere on the element, also on its children. Unlike CLICK, TAP is also sent for a stray tap
// (UserInput.h).
class TapGesture : public Gesture {
 public:
  static constexpr char TAP[] = "gestureTap";
  explicit TapGesture(Element* target) : Gesture(target) {}

 protected:
  void end(const QPointF& at) override;
};

// Recognises that the finger has rested on the element. No click follows when it is lifted.
class LongPressGesture : public Gesture {
 public:
  static constexpr char LONG_PRESS[] = "gestureLongPress";
  explicit LongPressGesture(Element* target, int milliseconds = 1000) : Gesture(target), milliseconds_(milliseconds) {}

 protected:
  void begin(const QPointF& at) override;
  void moved(const QPointF& at) override;
  void end(const QPointF&) override { timer_.stop(); }

 private:
  int milliseconds_;
  Timer timer_;
};

}  // namespace velmora
