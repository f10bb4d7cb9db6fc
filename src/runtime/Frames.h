#pragma once

#include <functional>

#include "runtime/Subscription.h"

namespace velmora {

// The beat of the screen. While somebody wants frames there is one every Clock::FRAME_MS: first what was put off to the
// next frame, then what runs in every frame, then the stages bring their trees in order and paint.
// While nobody can see them, one a second will do.
class Frames {
 public:
  // Runs in every frame until the subscription ends. An idle screen has no frames, so end it when nothing moves.
  [[nodiscard]] static Subscription each(std::function<void()> run);
  // Runs once, in the next frame.
  static void next(std::function<void()> run);
  // Makes sure that a frame comes.
  static void request();
  static void setSeen(bool seen);

 private:
  friend class Stage;
  [[nodiscard]] static Subscription render(std::function<void()> run);
};

}  // namespace velmora
