#pragma once

#include "runtime/Gestures.h"
#include "runtime/Stage.h"

namespace velmora {

// A swipe that is either long or quick. A SwipeGesture has to be both.
class EasySwipe : public SwipeGesture {
 public:
  explicit EasySwipe(Element* target) : SwipeGesture(target, 0, 0) {}

 protected:
  void end(const QPointF& at) override {
    constexpr double LONG = 30;  // in design units
    const double length = std::max(std::abs(at.x() - start.x()), std::abs(at.y() - start.y()));
    const bool isQuick = length >= double(Clock::instance().ticks() - startTicks);  // at least one unit per millisecond
    if (length >= LONG || (isQuick && length >= Stage::SLOP)) SwipeGesture::end(at);
  }
};

}  // namespace velmora
