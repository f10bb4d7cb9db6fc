#pragma once

#include <deque>

#include "runtime/Clock.h"
#include "runtime/Owner.h"

namespace velmora {

// Takes steps one at a time, in the order in which they were promised, however late each of them becomes ready.
class ActionQueue : public Owner {
 public:
  static constexpr qint64 PAUSE_MS = 200;  // before each step

  // It calls what it is given when it has ended.
  using Step = std::function<void(const std::function<void()>& ended)>;

  // Keeps a place. Call what it returns once: with the step, or with null to give the place up.
  [[nodiscard]] std::function<void(Step)> promise();
  void add(Step step) { promise()(std::move(step)); }

 private:
  void doAction();

  std::deque<std::shared_ptr<std::optional<Step>>> actionArr;  // empty places are promised
  bool isDoing = false;
  Timer pause_;
};

}  // namespace velmora
