#pragma once

#include <functional>

namespace velmora {

class Element;

// Whether the user is typing in a visible text field. If so, do not interrupt them, for example with a late answer.
bool isTyping();
// Whether a new pop-up would interrupt the user: they are typing, are tapping something, or have a pop-up open. With
// `screen`, tells whether it would disturb the user if that screen closed now.
bool isUserBusy(const Element* screen = nullptr);
// Returns a function that tells whether a late answer may still cover the screen. It returns false if the user is busy
// (isUserBusy()), or if the user has done something or another screen has opened since this call.
std::function<bool()> makeIdleCheck();
// Calls `ask` as soon as the user is not busy (isUserBusy()), which may be at once. For questions that appear without
// user input.
void onceUserIdle(std::function<void()> ask);

}  // namespace velmora
