#pragma once

#include "runtime/Clock.h"

namespace velmora {

// Counts the answers to a batch of calls, which share it. It sums up when the last one has come; and before that, with
// the successes so far, when its patience has run out.
class Tally {
 public:
  Tally(int calls, qint64 patienceMs, std::function<void(int successes)> sumUp)
      : awaited_(calls), sumUp_(std::move(sumUp)) {
    patience_.start(patienceMs, [this] { sumUp_(successes_); });
  }

  void count(bool isSuccess) {
    successes_ += isSuccess;
    if (--awaited_ > 0) return;
    patience_.stop();
    sumUp_(successes_);
  }

 private:
  int awaited_, successes_ = 0;
  const std::function<void(int)> sumUp_;
  Timer patience_;
};

}  // namespace velmora
