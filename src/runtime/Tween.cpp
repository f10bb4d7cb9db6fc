/*
 * Runs a number from one value to another, driven by the frame subscription that run() opens. Each
 * frame, step() works out the progress from the clock, so late frames skip values but do not
 * lengthen the animation.
 */
#include "runtime/Tween.h"

#include "runtime/Frames.h"

namespace velmora {

double Easing::linear(double t) {
  return t;
}
double Easing::cubicIn(double t) {
  return t * t * t;
}
double Easing::cubicOut(double t) {
  return 1 - (1 - t) * (1 - t) * (1 - t);
}

void Tween::run(double from, double to, How how, std::function<void(double)> set, std::function<void()> done) {
  stop();
  if (how.seconds <= 0 && how.delay <= 0) {
    set(to);
    if (done) done();
    return;
  }
  state_ = std::make_shared<State>(State{from, to, how, std::move(set), std::move(done), Clock::instance().ticks()});
  frames_ = Frames::each([this] { step(); });
}

void Tween::stop() {
  frames_.end();
  state_.reset();
}

void Tween::step() {
  const auto state = state_;  // set() may restart this tween, or destroy its owner
  // With a delay of 0.2 s and a duration of 0.3 s, 350 ms give 0.15 s, so half the time; cubicOut
  // makes that 0.875 of the way.
  const double elapsed = double(Clock::instance().ticks() - state->start) / 1000 - state->how.delay;
  if (elapsed < 0) return;
  if (elapsed < state->how.seconds) {
    const double t = state->how.easing(elapsed / state->how.seconds);
    return state->set(state->from + (state->to - state->from) * t);
  }
  // Stop before the callbacks: if one of them calls run() again, the new animation must survive.
  stop();
  state->set(state->to);
  if (state->done) state->done();
}

QRgb mixColors(QRgb from, QRgb to, double t) {
  const auto mix = [t](int a, int b) { return int(std::lround(a + (b - a) * t)); };
  return qRgba(mix(qRed(from), qRed(to)), mix(qGreen(from), qGreen(to)), mix(qBlue(from), qBlue(to)),
               mix(qAlpha(from), qAlpha(to)));
}

}  // namespace velmora
