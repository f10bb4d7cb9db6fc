#pragma once

#include <QtGui/QRgb>
#include <functional>

#include "runtime/Clock.h"
#include "runtime/Subscription.h"

namespace velmora {

// How a movement spreads over its time: both run from 0 to 1.
namespace Easing {
double linear(double t);
double cubicIn(double t);
double cubicOut(double t);
}  // namespace Easing

// A movement of one number. It belongs to what it moves: starting it again takes over from the one still running, and
// it ends with its owner.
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

  // Gives set() each value on the way, the last one exactly; done() follows it. No time at all: both run now.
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

// The colour at t between two, each channel by itself.
QRgb mixColors(QRgb from, QRgb to, double t);

}  // namespace velmora
