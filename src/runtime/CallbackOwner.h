#pragma once

#include <memory>
#include <utility>

namespace velmora {

// Base of classes whose callbacks may be called after the object is destroyed. bound() makes such a callback safe:
//
//   Frames::next(bound([this] { invalidateDisplayList(); }));
//
// A bound callback does nothing once its owner is destroyed or has called dropCallbacks().
class CallbackOwner {
 public:
  CallbackOwner() = default;
  CallbackOwner(const CallbackOwner&) {}
  CallbackOwner& operator=(const CallbackOwner&) { return *this; }

  template <class Function>
  auto bound(Function function) const {
    return [alive = std::weak_ptr<char>(alive_), function = std::move(function)](auto&&... args) mutable {
      // Do not lock `alive` during the call. If the function destroys the owner, the owner's other callbacks must do
      // nothing from that moment on.
      if (!alive.expired()) function(std::forward<decltype(args)>(args)...);
    };
  }

  // Returns a pointer that expires when the owner is destroyed or calls dropCallbacks().
  std::weak_ptr<const void> alive() const { return alive_; }

 protected:
  ~CallbackOwner() = default;
  void dropCallbacks() { alive_ = std::make_shared<char>(); }

 private:
  std::shared_ptr<char> alive_ = std::make_shared<char>();
};

}  // namespace velmora
