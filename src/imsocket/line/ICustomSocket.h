#pragma once

#include "imsocket/client/SocketListener.h"

namespace velmora {

namespace SocketManage {
// The name under which the connection reports errors and closes, and answers to an echo: look at the code.
inline constexpr char SOCKET_ERROR[] = "socket_error";
// Follows the frames that came together, once all of them have been handled.
inline constexpr char SOCKET_READ[] = "socket_read";
}  // namespace SocketManage

// Where the IM server is, and the client's part of the key that it expects in the handshake.
struct IMServer {
  QString host = "127.0.0.1";
  quint16 port = 7443;
  QString keyPart = "vlm";
};

// The connection to the IM server, as the app sees it.
class ICustomSocket : public virtual ISocketListener {
 public:
  // Makes a fresh socket; whatever the last one did is given up.
  virtual void init(int clientType) = 0;
  // Connects and agrees on a session key. The callback hears SocketErrorCode::SUCCESS, or each error on the way there;
  // it sets no time-out of its own. Without init() nothing happens.
  virtual void connect(const IMServer& server, const SocketCallback& callback) = 0;
  // Goes on with the key of the last session: done as soon as TCP is connected.
  virtual void quickConnect(const IMServer& server, const SocketCallback& callback) = 0;
  // Reports nothing.
  virtual void closeSocket() = 0;
  // True from the moment TCP connects, before there is a session key.
  virtual bool getConnected() const = 0;
  // While frames that came together are being handled. Who would rather take what they bring at one go waits for
  // SOCKET_READ.
  virtual bool isReading() const = 0;
};

}  // namespace velmora
