#pragma once

#include <QtGui/QRgb>
#include <functional>

#include "runtime/Clock.h"
#include "runtime/Subscription.h"

namespace velmora {

// The course of an animation. Each function maps the elapsed part of the time to the part of the way, both from 0 to 1.
namespace Easing {
double linear(double t);
double cubicIn(double t);
double cubicOut(double t);
}  // namespace Easing

// Animates a number. Starting it again stops the animation that is still running, and destroying it does, too.
class Tween {
 public:
  struct How {
    double seconds = 0.3;
    double (*easing)(double) = Easing::cubicOut;
    double delay = 0;
  };

  Tween() = default;
  Tween(const Tween&) = delete;
  Tween& operator=(const Tween&) = delete;

  // After the delay, calls set() with a new value in each frame, the last time with exactly `to`, and then calls
  // done(). An animation that was stopped calls neither any more. If the duration and the delay are 0, both are called
  // before run() returns.
  void run(double from, double to, How how, std::function<void(double)> set, std::function<void()> done = {});
  void stop();
  bool running() const { return bool(frames_); }

 private:
  void step();

  struct State {
    double from, to;
    How how;
    std::function<void(double)> set;
    std::function<void()> done;
    qint64 start;
  };
  std::shared_ptr<State> state_;
  Subscription frames_;
};

// Returns the colour at `t`, from 0 to 1, between two colours. Each channel is mixed on its own.
QRgb mixColors(QRgb from, QRgb to, double t);

}  // namespace velmora
