#pragma once

#include "runtime/Gestures.h"
#include "runtime/Stage.h"

namespace velmora {

// A stroke that is long or quick, where the other swipe has to be both.
class EasySwipe : public SwipeGesture {
 public:
  explicit EasySwipe(Element* target) : SwipeGesture(target, 0, 0) {}

 protected:
  void end(const QPointF& at) override {
    constexpr double LONG = 30;  // pixels
    const double length = std::max(std::abs(at.x() - start.x()), std::abs(at.y() - start.y()));
    const bool isQuick = length >= double(Clock::instance().ticks() - startTicks);  // a pixel per millisecond
    if (length >= LONG || (isQuick && length >= Stage::SLOP)) SwipeGesture::end(at);
  }
};

}  // namespace velmora
