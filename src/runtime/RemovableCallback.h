#pragma once

#include <functional>
#include <string>

#include "runtime/CallbackOwner.h"

namespace velmora {

// A callback that can be compared, so that it can be removed from a list again.
//
//   timer->add(30, {this, &KeepLive::send});
//
// Two callbacks are equal if they have the same object and the same method. After the object is destroyed, they do
// nothing. A callback of a lambda or a plain function only equals its own copies.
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
  // Creates a callback that calls `function`, which may convert the arguments and then call the method. `method` itself
  // is only used to compare callbacks.
  template <class Object, class Method>
  RemovableCallback(Object* object, Method method, Function function)
      : cell_(std::make_shared<Cell>(Cell{object->bound(std::move(function)), object->alive()})) {
    cell_->method.assign(reinterpret_cast<const char*>(&method), sizeof method);
  }

  explicit operator bool() const { return cell_ && cell_->function; }
  void operator()(Args... args) const {
    if (const auto held = cell_) held->function(args...);
  }
  // Whether the callback's object is destroyed, or has dropped its callbacks.
  bool expired() const { return cell_ && !cell_->method.empty() && cell_->object.expired(); }
  bool operator==(const RemovableCallback& other) const {
    if (cell_ == other.cell_) return true;
    if (!cell_ || !other.cell_ || cell_->method.empty() || cell_->method != other.cell_->method) return false;
    // Compare the objects' lifetimes and not their addresses: a new object may have the address of a destroyed one.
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
