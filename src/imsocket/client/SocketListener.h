#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>
#include <vector>

#include "imsocket/SocketDataAgent.h"
#include "runtime/RemovableCallback.h"

namespace velmora {

// A callback for an answer or a notification of the IM server, or for an event of the connection, such as its end.
//
//   IMSocket::user().addListener(IUser::USER_KICKOUT, {this, &BreakHeavy::onKickOut});
using SocketCallback = RemovableCallback<const SocketDataAgent&>;

// Lists of callbacks, one list for each event name.
class ISocketListener {
 public:
  virtual ~ISocketListener() = default;
  // Adding a callback again for the same name changes nothing.
  virtual void addListener(const QString& name, const SocketCallback& callback) = 0;
  virtual void removeListener(const QString& name, const SocketCallback& callback) = 0;
  // Calls the name's callbacks, oldest first. Adding or removing one meanwhile does not affect this call.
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
