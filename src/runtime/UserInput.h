#pragma once

#include <functional>

namespace velmora {

class Element;

// How long a finger is on its way to what he has seen, in milliseconds.
constexpr int REACTION_MS = 300;

// Whether a finger is on the element, or on something in it, and may still tap. What comes by itself waits meanwhile.
bool isPressed(const Element& element);
// How often he has touched the screen, pressed a key of the device or typed so far. Whoever waits for an answer has
// done none of it since he asked.
int userActionCount();
// The app had no time for the next touch until now: it is so many milliseconds old.
void setNextTouchAge(int milliseconds);
// How old the touch is that the app hears of this very moment, and so what he saw there; 0 at all other times.
int ageOfTouch();
// Who taps on in one place means what he tapped there first. Once that has gone or changed, his taps do nothing until
// he has paused. Whether the touch is such a one:
bool isStrayTap();
// The element that he may just have tapped does something else from now on.
void ignoreOngoingTaps(const Element& element);
// What has just come up asks him something, and takes a longer pause; null if it does not.
void setPendingQuestion(const Element* question);
// Whether he is touching the screen or pressing a key this very moment: what comes up now, he has asked for.
bool isHandlingUserInput();
// Runs what he does by a key that his field takes.
void runAsUserInput(const std::function<void()>& act);

}  // namespace velmora
