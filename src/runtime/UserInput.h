#pragma once

#include <functional>

namespace velmora {

class Element;

// The reaction time of a user, in milliseconds. If the screen changes and a touch follows sooner than this, the user
// meant what was there before.
constexpr int REACTION_MS = 300;

// Whether a finger is on the element or on something in it, and may still tap it. Call it before you change the element
// without user input, and wait until it returns false: the tap could otherwise hit something else.
bool isPressed(const Element& element);
// Returns how often the user has touched the screen, pressed a key of the device or typed so far. Compare two results
// to find out whether the user has done nothing in between.
int userActionCount();
// Call it right before Stage::touchDown(), with the time since the finger came down: a busy app handles touches late.
void setNextTouchAge(int milliseconds);
// Returns how many milliseconds ago the finger came down; 0 unless Stage::touchDown() is running. The screen may have
// changed since the user aimed at it.
int ageOfTouch();
// Whether the current touch is a stray tap. It causes no CLICK, but DOWN and UP are still sent: their listeners must
// call this function if they should ignore it. The user has tapped in the same place just before, and may not have seen
// yet that something else is there now. Further taps there are stray, too, until the user pauses.
bool isStrayTap();
// Call it when a tap on the element does something else from now on, for example because a button has a new caption. If
// the user has just tapped the element itself, and not a child of it, further taps are ignored until the user pauses.
void ignoreOngoingTaps(const Element& element);
// Call it when a question has appeared; with null if a pop-up has appeared that asks nothing. If the user is tapping
// repeatedly in one place, they must pause for QUESTION_MS (UserInputState.h) before a tap there can answer the
// question. Otherwise they might answer it without having seen it.
void setPendingQuestion(const Element* question);
// Whether the app is handling a touch, a key of the device or the return key of a text field right now. If so, the user
// expects that something appears, such as an alert. Other typing does not count: the listeners of a text field's CHANGE
// get false.
bool isHandlingUserInput();
// Runs the reaction to a key that a text field has received, and counts it as user input.
void runAsUserInput(const std::function<void()>& act);

}  // namespace velmora
