#pragma once

#include "imsocket/client/SocketListener.h"

namespace velmora {

namespace SocketManage {
// An event for errors, the end of the connection, and the server's answers to IMSocket::echo(), which tests the
// connection. SocketDataAgent::code tells them apart. Most errors while connecting go to the callback of connect()
// instead.
inline constexpr char SOCKET_ERROR[] = "socket_error";
// An event that ends each batch of received frames: it is sent when all of them have been handled.
inline constexpr char SOCKET_READ[] = "socket_read";
}  // namespace SocketManage

// The address of the IM server, and the client's part of the key, which the server expects in the handshake.
struct IMServer {
  QString host = "127.0.0.1";
  quint16 port = 7443;
  QString keyPart = "vlm";
};

// The interface of the connection to the IM server for the rest of the app.
class ICustomSocket : public virtual ISocketListener {
 public:
  // Creates a new socket. An open connection is closed without notifying callbacks or listeners.
  virtual void init(int clientType) = 0;
  // Connects, and agrees on a session key. The callback gets SocketErrorCode::SUCCESS or an error code. One failure may
  // cause several calls with different error codes, or none, for example if the server does not answer: set a time-out
  // of your own.
  // Call init() each time before connect(). Otherwise connect() may do nothing, without calling the callback.
  virtual void connect(const IMServer& server, const SocketCallback& callback) = 0;
  // Connects with the session key of the last connection, without a handshake. Fails if there is no such key. Call
  // init() first, as for connect().
  virtual void quickConnect(const IMServer& server, const SocketCallback& callback) = 0;
  // Closes the connection. Neither callbacks nor listeners are notified.
  virtual void closeSocket() = 0;
  // Whether TCP is connected; there may be no session key yet.
  virtual bool getConnected() const = 0;
  // Whether a batch of received frames is being handled. To process the contents of all of them in one go, wait for
  // SOCKET_READ.
  virtual bool isReading() const = 0;
};

}  // namespace velmora
