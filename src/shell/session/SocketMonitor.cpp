/*
 * Looks for a reachable server by opening a TCP connection to all of them at once; the first to
 * connect wins. probe() starts a round and sets the timer for the next one, so the rounds repeat
 * until answered() stops the timer, drops the sockets and reports the server.
 */
#include "shell/session/SocketMonitor.h"

#include <QtNetwork/QNetworkInformation>

#include "runtime/Guard.h"

namespace velmora {

SocketMonitor::SocketMonitor(std::vector<ServerAddress> servers, Found found)
    : servers_(std::move(servers)), found_(std::move(found)) {}

void SocketMonitor::start(qint64 delayMs) {
  QNetworkInformation::loadDefaultBackend();
  if (auto* const information = QNetworkInformation::instance())
    QObject::connect(information, &QNetworkInformation::reachabilityChanged, &network_, [this] { probe(); });
  // The delay holds back only the first timed round: a change of the network starts one at once.
  if (delayMs <= 0) return probe();
  next_.start(delayMs, [this] { probe(); });
}

void SocketMonitor::probe() {
  next_.start(RETRY_MS, [this] { probe(); });
  sockets_.clear();
  for (const ServerAddress& server : servers_) probe(server);
}

void SocketMonitor::probe(const ServerAddress& server) {
  QTcpSocket* const socket = sockets_.emplace_back(new QTcpSocket).get();
  // A socket that was dropped may still report, so check that it is in use.
  QObject::connect(socket, &QAbstractSocket::connected, socket, bound([this, socket, server] {
                     if (std::ranges::find(sockets_, socket, &Socket::get) != sockets_.end())
                       guarded("server watch", [&] { answered(server); });
                   }));
  socket->connectToHost(server.host, server.port);
}

// Takes the server by value, since the caller's copy belongs to a connection that disconnect()
// removes below.
void SocketMonitor::answered(ServerAddress server) {
  next_.stop();
  for (const Socket& socket : sockets_) {
    socket->disconnect();
    socket->abort();
  }
  sockets_.clear();
  // Copy the callback, since it may destroy this object.
  const Found found = found_;
  found(server);
}

}  // namespace velmora
