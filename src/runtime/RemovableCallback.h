#pragma once

#include <functional>
#include <string>

#include "runtime/CallbackOwner.h"

namespace velmora {

// A function with an identity, so that it can be taken off a list again.
//
//   timer->add(30, {this, &KeepLive::send});
//
// The same method of the same object is the same callback, and does nothing once the object is gone. One made of a
// plain function is the same as its copies only.
template <class... Args>
class RemovableCallback {
 public:
  using Function = std::function<void(Args...)>;

  RemovableCallback() = default;
  RemovableCallback(std::nullptr_t) {}
  template <std::invocable<Args...> Plain>
  RemovableCallback(Plain function) : cell_(std::make_shared<Cell>(Cell{std::move(function)})) {}
  template <class Object, class Class>
  RemovableCallback(Object* object, void (Class::*method)(Args...))
      : RemovableCallback(object, method, [=](Args... args) { (object->*method)(args...); }) {}
  // Calls the function in the method's place, to convert what the method takes.
  template <class Object, class Method>
  RemovableCallback(Object* object, Method method, Function function)
      : cell_(std::make_shared<Cell>(Cell{object->bound(std::move(function)), object->alive()})) {
    cell_->method.assign(reinterpret_cast<const char*>(&method), sizeof method);
  }

  explicit operator bool() const { return cell_ && cell_->function; }
  void operator()(Args... args) const {
    if (const auto held = cell_) held->function(args...);
  }
  // Its object is gone, or takes no more callbacks.
  bool expired() const { return cell_ && !cell_->method.empty() && cell_->object.expired(); }
  bool operator==(const RemovableCallback& other) const {
    if (cell_ == other.cell_) return true;
    if (!cell_ || !other.cell_ || cell_->method.empty() || cell_->method != other.cell_->method) return false;
    // By the life of the object, not by its address: a new object may stand where a dead one stood.
    return !cell_->object.owner_before(other.cell_->object) && !other.cell_->object.owner_before(cell_->object);
  }

 private:
  struct Cell {
    Function function;
    std::weak_ptr<const void> object = {};
    std::string method = {};
  };
  std::shared_ptr<Cell> cell_;
};

}  // namespace velmora
