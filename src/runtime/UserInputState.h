#pragma once

#include "runtime/Element.h"

namespace velmora {

// The data behind UserInput.h. Only Stage.cpp and UserInput.cpp include it.
struct UserInputState {
  static constexpr int QUESTION_MS = 1000;  // pause before a repeated tap can answer a new question: time to see it

  std::weak_ptr<const Element> mayBeTapped, lastTapped, tappedBefore, asking;
  int actionCount = 0;
  bool isHandling = false;
  bool isStray = false;
  // How many milliseconds ago the finger came down. setNextTouchAge() stores this in `nextAge`, right before a call of
  // Stage::touchDown(). While that call runs, the value is in `age`.
  int nextAge = 0, age = 0;
  // Time of the last tap in Clock::ticks(). Taps that were ignored because they came too soon (isStrayTap()) count,
  // too.
  qint64 tappedAt = -QUESTION_MS;
};

inline UserInputState userInput;

}  // namespace velmora
