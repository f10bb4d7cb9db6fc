#pragma once

#include <memory>
#include <utility>

namespace velmora {

// Base of everything that hands out callbacks which may outlive it.
//
//   socket.request(item, bound([this](const Reply& reply) { show(reply); }));
//
// A bound callback does nothing once its owner is gone, or once the owner called dropCallbacks().
class CallbackOwner {
 public:
  CallbackOwner() = default;
  CallbackOwner(const CallbackOwner&) {}
  CallbackOwner& operator=(const CallbackOwner&) { return *this; }

  template <class Function>
  auto bound(Function function) const {
    return [alive = std::weak_ptr<char>(alive_), function = std::move(function)](auto&&... args) mutable {
      // Not locked: the function may destroy the owner and then call another bound one, which must do nothing.
      if (!alive.expired()) function(std::forward<decltype(args)>(args)...);
    };
  }

  // Tells whether the owner still takes callbacks.
  std::weak_ptr<const void> alive() const { return alive_; }

 protected:
  ~CallbackOwner() = default;
  void dropCallbacks() { alive_ = std::make_shared<char>(); }

 private:
  std::shared_ptr<char> alive_ = std::make_shared<char>();
};

}  // namespace velmora
