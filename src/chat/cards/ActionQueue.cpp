/*
 * Fills promised places and runs their steps from the front, resuming whenever a place is filled
 * or a step ends.
 */
#include "chat/cards/ActionQueue.h"

namespace velmora {

std::function<void(ActionQueue::Step)> ActionQueue::promise() {
  const auto place = actionArr.emplace_back(std::make_shared<std::optional<Step>>());
  return bound([this, place](Step step) {
    *place = std::move(step);
    doAction();
  });
}

void ActionQueue::doAction() {
  // Stops at an unfilled front place. A null step is dropped without a pause.
  while (!isDoing && !actionArr.empty() && actionArr.front()->has_value()) {
    const Step step = **actionArr.front();
    actionArr.pop_front();
    if (!step) continue;
    isDoing = true;
    pause_.start(PAUSE_MS, [this, step] {
      step(bound([this] {
        isDoing = false;
        doAction();
      }));
    });
  }
}

}  // namespace velmora
