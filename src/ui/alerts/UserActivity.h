#pragma once

#include <functional>

namespace velmora {

class Element;

// A field in front has the keyboard. A tap elsewhere takes it away, so he has gone on since he asked for something.
bool isTyping();
// He types, has a finger down, or has opened something: what covered the screen would take that from him. For this
// screen, neither what he types and touches above it counts nor a hint.
bool isUserBusy(const Element* screen = nullptr);
// Whether he does nothing but wait, from now on. Who has no screen that waits for an answer knows by this whether to
// show it, or to tell it in passing.
std::function<bool()> makeIdleCheck();
// For a question that he has not asked for: it comes up once he is done with that.
void onceUserIdle(std::function<void()> ask);

}  // namespace velmora
