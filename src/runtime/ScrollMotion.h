#pragma once

#include "runtime/Gestures.h"
#include "runtime/Tween.h"

namespace velmora {

// How a finger moves what is larger than its place: it drags, flings on, resists beyond the ends and springs back.
// Pulled past the start, the position is negative. The owner moves its content in onMove.
class ScrollMotion : public CallbackOwner {
 public:
  enum Axis { VERTICAL, HORIZONTAL };

  explicit ScrollMotion(Axis axis = VERTICAL) : axis_(axis) {}

  // Follows the touches on the area from here on.
  void attach(Element* area);

  std::function<void()> onMove;
  // Where a free movement that would end here comes to rest instead; for wheels.
  std::function<double(double)> restAt;
  std::function<void()> onRest;

  double position() const { return position_; }
  double maximum() const { return maximum_; }
  bool moving() const { return dragging_ || fling_ || spring_.running(); }
  bool enabled = true;
  // Strokes towards less than this belong to what lies around the area.
  double leastRoom = 0;

  // A position beyond the ends springs back when no finger holds it.
  void setMaximum(double maximum);
  void setPosition(double position);
  void glideTo(double position, double seconds = 0.3);
  // Moves the position together with the content, without a change to be seen: what is above it grew by this much.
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
  double grabbed_ = 0;  // the position that the finger took hold of, without resistance
  struct Sample {
    double at;
    qint64 ticks;
  };
  std::vector<Sample> samples_;
  double velocity_ = 0, flingFrom_ = 0;
  double shifted_ = 0;  // since the glide began
  qint64 flingStart_ = 0;
  Subscription fling_;
  Timer wheelEnd_;
  Tween spring_;
};

}  // namespace velmora
