#pragma once

#include "runtime/Gestures.h"
#include "runtime/Tween.h"

namespace velmora {

// Turns touches into a scroll position: the user can drag and fling the content, which springs back at its ends. The
// owner moves the content in onMove. The position is negative while the content is pulled beyond its start.
class ScrollMotion : public CallbackOwner {
 public:
  enum Axis { VERTICAL, HORIZONTAL };

  explicit ScrollMotion(Axis axis = VERTICAL) : axis_(axis) {}

  // Follows the touches on the area from here on.
  void attach(Element* area);

  std::function<void()> onMove;
  // Optional. Takes the position where a movement would end, and returns the one to use, such as the nearest row's.
  std::function<double(double)> restAt;
  std::function<void()> onRest;

  double position() const { return position_; }
  double maximum() const { return maximum_; }
  bool moving() const { return dragging_ || fling_ || spring_.running(); }
  bool enabled = true;
  // If less than this is left to scroll in one direction, dragging or turning the wheel in that direction scrolls an
  // outer element instead, such as the form around a text field.
  double leastRoom = 0;

  // Sets the greatest position. Content that is scrolled further moves back at once, unless the user is touching it or
  // it is still moving.
  void setMaximum(double maximum);
  void setPosition(double position);
  void glideTo(double position, double seconds = 0.3);
  // Changes the position without calling onMove. Call it when the content above the visible part has grown by this much
  // (negative: shrunk), and then lay out the content: the visible part stays in place.
  void shift(double distance);
  void stop();

 private:
  void onTouch(TouchEvent& event);
  void onWheel(TouchEvent& event);
  double along(const QPointF& at) const { return axis_ == VERTICAL ? at.y() : at.x(); }
  double bounded(double position) const { return std::clamp(position, 0.0, maximum_); }
  bool hasRoom(double way) const { return (way > 0 ? position_ : maximum_ - position_) >= leastRoom; }
  void follow(double finger);
  void release();
  void flingStep();
  void settle();
  void moveTo(double position);

  Axis axis_;
  std::weak_ptr<Element> area_;
  double position_ = 0, maximum_ = 0;
  bool down_ = false, dragging_ = false;
  QPointF downAt_;
  double grabbed_ = 0;  // the scroll position that belongs to `downAt_`: a drag is measured from there
  struct Sample {
    double at;
    qint64 ticks;
  };
  std::vector<Sample> samples_;
  double velocity_ = 0, flingFrom_ = 0;
  double shifted_ = 0;  // how far shift() has changed the position since the glide began
  qint64 flingStart_ = 0;
  Subscription fling_;
  Timer wheelEnd_;
  Tween spring_;
};

}  // namespace velmora
