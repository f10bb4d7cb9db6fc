#pragma once

#include <QtNetwork/QTcpSocket>

namespace velmora {

// A TCP socket that logs its errors.
class HaleSocket : public QTcpSocket {
 public:
  enum Trouble { NONE, IO, UNCAUGHT, SECURITY };

  HaleSocket();
  void close() override;
  // Returns the kind of an error. NONE if the peer has closed the connection: disconnected() already reports that.
  static Trouble troubleOf(SocketError error);

 private:
  QMetaObject::Connection errors_;
};

}  // namespace velmora
