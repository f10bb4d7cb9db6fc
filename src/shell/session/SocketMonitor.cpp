#include "shell/session/SocketMonitor.h"

#include <QtNetwork/QNetworkInformation>

#include "runtime/Guard.h"

namespace velmora {

SocketMonitor::SocketMonitor(QString host, quint16 port, Status status)
    : host_(std::move(host)), port_(port), status_(std::move(status)) {}

void SocketMonitor::start(qint64 delayMs) {
  QNetworkInformation::loadDefaultBackend();
  if (auto* const information = QNetworkInformation::instance())
    QObject::connect(information, &QNetworkInformation::reachabilityChanged, &network_, [this] { probe(); });
  if (delayMs <= 0) return probe();
  next_.start(delayMs, [this] { probe(); });
}

void SocketMonitor::probe() {
  next_.start(RETRY_MS, [this] {
    // Neither yes nor no until now means no.
    if (socket_ && socket_->state() != QAbstractSocket::UnconnectedState) {
      const auto alive = this->alive();
      found(false);
      if (alive.expired()) return;
    }
    probe();
  });
  socket_.reset(new QTcpSocket);
  const auto answer = [this](bool available) {
    return bound([this, available, socket = socket_.get()](auto...) {
      if (socket_.get() == socket) guarded("server watch", [&] { found(available); });
    });
  };
  QObject::connect(socket_.get(), &QAbstractSocket::connected, socket_.get(), answer(true));
  QObject::connect(socket_.get(), &QAbstractSocket::errorOccurred, socket_.get(), answer(false));
  socket_->connectToHost(host_, port_);
}

void SocketMonitor::found(bool available) {
  if (available) {
    next_.stop();
    socket_->disconnect();
    socket_->abort();
  }
  if (available_ == available) return;
  available_ = available;
  // Whoever hears it may end the watch.
  const Status status = status_;
  status(available);
}

}  // namespace velmora
