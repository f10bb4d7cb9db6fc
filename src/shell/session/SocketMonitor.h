#pragma once

#include <QtNetwork/QTcpSocket>
#include <functional>

#include "model/Settings.h"
#include "runtime/CallbackOwner.h"
#include "runtime/Clock.h"

namespace velmora {

// Watches for a server that takes connections: at the start, whenever the device's network changes, and every half
// minute until one does. Dropping it ends the watch.
class SocketMonitor : public CallbackOwner {
 public:
  static constexpr qint64 RETRY_MS = 30'000;

  // The first one that was found.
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
  QObject network_;  // as long as it lives, changes of the network are heard
};

}  // namespace velmora
