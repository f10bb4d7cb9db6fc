#pragma once

#include <QtNetwork/QTcpSocket>
#include <functional>

#include "model/Settings.h"
#include "runtime/CallbackOwner.h"
#include "runtime/Clock.h"

namespace velmora {

// Searches for a server that accepts connections. Tries all servers every half minute, and whenever the device's
// network changes. Destroy this object when a server is found: otherwise, the next change of the network starts the
// search again.
class SocketMonitor : public CallbackOwner {
 public:
  static constexpr qint64 RETRY_MS = 30'000;

  // Called with the first server that accepts a connection.
  using Found = std::function<void(const ServerAddress& server)>;

  SocketMonitor(std::vector<ServerAddress> servers, Found found);
  void start(qint64 delayMs = 0);

 private:
  using Socket = std::unique_ptr<QTcpSocket, QScopedPointerDeleteLater>;

  void probe();
  void probe(const ServerAddress& server);
  void answered(ServerAddress server);

  const std::vector<ServerAddress> servers_;
  const Found found_;
  Timer next_;
  std::vector<Socket> sockets_;
  QObject network_;  // receives the signal that the device's network has changed; disconnected when destroyed
};

}  // namespace velmora
