#pragma once

#include "runtime/Element.h"

namespace velmora {

// The data behind UserInput.h. Only Stage.cpp and UserInput.cpp include it.
struct UserInputState {
  static constexpr int QUESTION_MS = 1000;  // until a user who taps on has noticed a question

  std::weak_ptr<const Element> mayBeTapped, lastTapped, tappedBefore, asking;
  int actionCount = 0;
  bool isHandling = false;
  bool isStray = false;
  int nextAge = 0, age = 0;        // of a touch
  qint64 tappedAt = -QUESTION_MS;  // ticks, also by a stray one
};

inline UserInputState userInput;

}  // namespace velmora
