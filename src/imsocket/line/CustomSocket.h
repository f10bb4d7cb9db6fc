#pragma once

#include <QtCore/QScopedPointer>
#include <QtCore/QTimer>

#include "imsocket/line/FrameReader.h"
#include "imsocket/line/HaleSocket.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/line/SocketUtil.h"

namespace velmora {

class Control;

// The encrypted TCP connection to the IM server. Passes the decrypted messages on to Control. Does not reconnect by
// itself.
// The server sends the session key unencrypted, so whoever listens on the network can read all messages.
class CustomSocket : public SocketListener, public ICustomSocket {
 public:
  explicit CustomSocket(Control& engine);

  void init(int clientType) override;
  void connect(const IMServer& server, const SocketCallback& callback) override;
  void quickConnect(const IMServer& server, const SocketCallback& callback) override;
  void closeSocket() override;
  bool getConnected() const override;
  bool isReading() const override { return reading_; }

 private:
  static constexpr int FRAMES_AT_ONCE = 64;
  // The connection counts as lost if no data comes within this time after an echo request. On a slow connection the
  // limit is longer: as long as connecting has taken.
  static constexpr qint64 SILENCE_MS = 5000;
  friend class Control;
  using ReceiveCallBack = std::function<void(const QByteArray& body, int dataType)>;

  // Sends a header and a body as they are. Without a connection, the listeners get SOCKET_CLOSE.
  void send(const QByteArray& header, const QByteArray& body);
  // Call it before each echo request, to notice a server that hangs: TCP does not report that. If the server has sent
  // nothing for patienceMs_ after an earlier request, closes the connection, reports SOCKET_CLOSE and returns false.
  // Always returns true as long as no echo request was ever answered, since some servers answer none.
  bool isAlive();
  // Stops using the session key; only quickConnect() can take it up again. Frames encrypted with it that still arrive
  // are dropped.
  void clear() { aes_.reset(); }

  void open(const IMServer& server, const SocketCallback& callback, bool quick);
  void onConnect();
  void onData();
  // Handles received frames, up to a limit. Returns true if there may be more.
  bool readSome();
  bool readFrames();
  // Calls `take`, which delivers several notifications, as if they had just been received: isReading() is true
  // meanwhile, and SOCKET_READ follows. So the listeners can process all of them in one go.
  void together(const std::function<void()>& take);
  void onClose();
  void onError(QAbstractSocket::SocketError error);

  void handle(const CsHeader& header, QByteArray& body);
  void handshake2(const CsHeader& header, const QByteArray& body);
  void handshake4(const CsHeader& header, const QByteArray& body);
  void deliver(const CsHeader& header, QByteArray& body);
  void writeHandshake(int step, const QByteArray& body);

  // Reports a code to the callback of connect() while connecting, otherwise to the listeners.
  void report(int code);
  void reportToListeners(int code);
  void endConnect(int code);

  Control& engine_;
  std::unique_ptr<HaleSocket, QScopedPointerDeleteLater> socket_;
  FrameReader reader_;
  QTimer nextPortion_;
  std::unique_ptr<AESKey> aes_;
  QByteArray baKey_;  // session key of the last handshake, kept until the next one
  QString keyPart_;
  bool quick_ = false;
  bool reading_ = false;
  bool echoes_ = false;             // whether an echo was ever answered; before that, isAlive() returns true
  qint64 openedAt_ = 0;             // when connecting began, in Clock ticks
  qint64 patienceMs_ = SILENCE_MS;  // how long to wait for data after an echo
  std::optional<qint64> silentAt_;  // time of the first echo since data were last received, in Clock ticks
  SocketCallback connectCallBack_;
  ReceiveCallBack receiveCallBack_;
};

}  // namespace velmora
