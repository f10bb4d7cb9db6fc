#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace velmora {

// The handle of a subscription, which ends when the handle is destroyed.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::shared_ptr<void> held) : held_(std::move(held)) {}
  void end() { held_.reset(); }
  explicit operator bool() const { return held_ != nullptr; }

 private:
  std::shared_ptr<void> held_;
};

// A list of functions that are called together. Functions can be added and removed while they are called.
template <class... Args>
class Callbacks {
 public:
  using Function = std::function<void(Args...)>;

  [[nodiscard]] Subscription add(Function function) const {
    auto held = std::make_shared<Function>(std::move(function));
    if (functions_.size() == functions_.capacity()) {  // remove expired functions before the list grows
      forgetExpired();
      functions_.reserve(2 * functions_.size());
    }
    functions_.push_back(held);
    return Subscription(held);
  }

  void call(Args... args) const {
    forgetExpired();
    const auto now = functions_;
    for (const auto& function : now)
      if (const auto held = function.lock()) (*held)(args...);
  }

  bool empty() const {
    return std::all_of(functions_.begin(), functions_.end(), [](const auto& one) { return one.expired(); });
  }

 private:
  void forgetExpired() const {
    std::erase_if(functions_, [](const auto& function) { return function.expired(); });
  }

  mutable std::vector<std::weak_ptr<Function>> functions_;
};

}  // namespace velmora
