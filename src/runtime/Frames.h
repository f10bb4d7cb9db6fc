#pragma once

#include <functional>

#include "runtime/Subscription.h"

namespace velmora {

// Runs functions once per frame, for example to animate something. In each frame, the functions of next() run first,
// then those of each(), and then the stages are painted. There are no frames while nothing requests them, and only one
// per second while the user cannot see the window.
class Frames {
 public:
  // Calls the function in each frame until the subscription ends. End it when nothing moves any more: otherwise frames
  // continue to run, and use the CPU.
  [[nodiscard]] static Subscription each(std::function<void()> run);
  // Calls the function once, in the next frame.
  static void next(std::function<void()> run);
  // Makes sure that a frame follows, in which the stages update their layouts and paint.
  static void request();
  static void setSeen(bool seen);

 private:
  friend class Stage;
  [[nodiscard]] static Subscription render(std::function<void()> run);
};

}  // namespace velmora
