#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "imsocket/SocketDataAgent.h"
#include "runtime/Owner.h"

namespace velmora {

// A function that takes an answer of the IM client, with an identity, so that it can be taken off a list again.
//
//   IMSocket::user().addListener(IUser::USER_KICKOUT, {this, &LoginSession::onKickout});
//
// The same method of the same object is the same callback, and does nothing once the object is gone. One made of a
// plain function is the same as its copies only.
class SocketCallback {
 public:
  using Function = std::function<void(const SocketDataAgent&)>;

  SocketCallback() = default;
  SocketCallback(std::nullptr_t) {}
  template <class F, class = std::enable_if_t<std::is_invocable_v<F&, const SocketDataAgent&> &&
                                              !std::is_same_v<std::decay_t<F>, SocketCallback>>>
  SocketCallback(F function) : cell_(std::make_shared<Cell>()) {
    cell_->function = std::move(function);
  }
  template <class Object, class Class>
  SocketCallback(Object* object, void (Class::*method)(const SocketDataAgent&)) : cell_(std::make_shared<Cell>()) {
    cell_->function = object->bound([object, method](const SocketDataAgent& agent) { (object->*method)(agent); });
    cell_->object = object->alive();
    cell_->method.assign(reinterpret_cast<const char*>(&method), sizeof method);
  }

  explicit operator bool() const { return cell_ && cell_->function; }
  void operator()(const SocketDataAgent& agent) const {
    if (const auto held = cell_) held->function(agent);
  }
  bool operator==(const SocketCallback& other) const;
  // Whether it belongs to an object that is gone.
  bool dead() const { return cell_ && !cell_->method.empty() && cell_->object.expired(); }

 private:
  struct Cell {
    Function function;
    std::weak_ptr<const void> object;
    std::string method;
  };
  std::shared_ptr<Cell> cell_;
};

// Callbacks by the name of what they want to hear.
class ISocketListener {
 public:
  virtual ~ISocketListener() = default;
  // Adding a callback again for the same name changes nothing.
  virtual void addListener(const QString& name, const SocketCallback& callback) = 0;
  virtual void removeListener(const QString& name, const SocketCallback& callback) = 0;
  // Calls those that the name has now, in the order they were added.
  virtual void dispatch(const QString& name, const SocketDataAgent& agent) = 0;
  virtual bool hasListener(const QString& name) const = 0;
};

// The base of the connection and of every service client.
class SocketListener : public virtual ISocketListener, public Owner {
 public:
  void addListener(const QString& name, const SocketCallback& callback) override;
  void removeListener(const QString& name, const SocketCallback& callback) override;
  void dispatch(const QString& name, const SocketDataAgent& agent) override;
  bool hasListener(const QString& name) const override;

 private:
  QHash<QString, std::vector<SocketCallback>> callbacks_;
};

}  // namespace velmora
