/*
 * Keeps the record of what the user is doing in the shared userInput and answers questions about
 * it. Elements are held weakly, so remembering one does not keep it alive.
 */
#include "runtime/UserInput.h"

#include "runtime/UserInputState.h"

namespace velmora {

bool isPressed(const Element& element) {
  return element.contains(userInput.mayBeTapped.lock().get());
}

int userActionCount() {
  return userInput.actionCount;
}

bool isStrayTap() {
  return userInput.isStray;
}

void setNextTouchAge(int milliseconds) {
  userInput.nextAge = milliseconds;
}

int ageOfTouch() {
  return userInput.age;
}

void ignoreOngoingTaps(const Element& element) {
  for (auto* const tapped : {&userInput.lastTapped, &userInput.tappedBefore})
    if (tapped->lock().get() == &element) tapped->reset();
}

void setPendingQuestion(const Element* question) {
  userInput.asking = std::static_pointer_cast<const Element>(question ? question->shared_from_this() : nullptr);
}

bool isHandlingUserInput() {
  return userInput.isHandling;
}

void runAsUserInput(const std::function<void()>& act) {
  ++userInput.actionCount;
  // Restores the former value, not false, so a nested call leaves the outer one still marked as
  // handling.
  const QScopedValueRollback hand(userInput.isHandling, true);
  act();
}

}  // namespace velmora
