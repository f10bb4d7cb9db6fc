#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>
#include <vector>

#include "imsocket/SocketDataAgent.h"
#include "runtime/RemovableCallback.h"

namespace velmora {

// A function that takes an answer of the IM client.
//
//   IMSocket::user().addListener(IUser::USER_KICKOUT, {this, &LoginSession::onKickout});
using SocketCallback = RemovableCallback<const SocketDataAgent&>;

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
class SocketListener : public virtual ISocketListener, public CallbackOwner {
 public:
  void addListener(const QString& name, const SocketCallback& callback) override;
  void removeListener(const QString& name, const SocketCallback& callback) override;
  void dispatch(const QString& name, const SocketDataAgent& agent) override;
  bool hasListener(const QString& name) const override;

 private:
  QHash<QString, std::vector<SocketCallback>> callbacks_;
};

}  // namespace velmora
