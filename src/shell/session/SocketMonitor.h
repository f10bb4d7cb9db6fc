#pragma once

#include <QtNetwork/QTcpSocket>
#include <functional>

#include "runtime/Clock.h"
#include "runtime/Owner.h"

namespace velmora {

// Watches whether a server takes connections: at the start, whenever the device's network changes, and every half
// minute while it does not. Dropping it ends the watch.
class SocketMonitor : public Owner {
 public:
  static constexpr qint64 RETRY_MS = 30'000;

  // The first finding and every change of it.
  using Status = std::function<void(bool available)>;

  SocketMonitor(QString host, quint16 port, Status status);
  void start(qint64 delayMs = 0);

 private:
  void probe();
  void found(bool available);

  const QString host_;
  const quint16 port_;
  const Status status_;
  std::optional<bool> available_;
  Timer next_;
  std::unique_ptr<QTcpSocket, QScopedPointerDeleteLater> socket_;
  QObject network_;  // as long as it lives, changes of the network are heard
};

}  // namespace velmora
