#pragma once

#include <QtNetwork/QTcpSocket>

namespace velmora {

// The platform's TCP socket, with trace lines of its own for its errors.
class HaleSocket : public QTcpSocket {
 public:
  enum Trouble { NONE, IO, UNCAUGHT, SECURITY };

  HaleSocket();
  void close() override;
  // What kind of trouble an error is. That the peer closed is none: the socket tells it as disconnected().
  static Trouble troubleOf(SocketError error);

 private:
  QMetaObject::Connection errors_;
};

}  // namespace velmora
