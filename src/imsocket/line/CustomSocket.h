#pragma once

#include <QtCore/QScopedPointer>
#include <QtCore/QTimer>

#include "imsocket/line/FrameReader.h"
#include "imsocket/line/HaleSocket.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/line/SocketUtil.h"

namespace velmora {

class Control;

// The one TCP connection to the IM server: handshake, frames and the session cipher. It hands the plain bodies to the
// request engine and never connects again by itself.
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
  static constexpr qint64 SILENCE_MS = 5000;  // or as long as it took to connect: a slow line is none that is down
  friend class Control;
  using ReceiveCallBack = std::function<void(const QByteArray& body, int dataType)>;

  // Header and body as they are. Without a connection, listeners hear SOCKET_CLOSE.
  void send(const QByteArray& header, const QByteArray& body);
  // To be asked before each echo. Nobody closes the line of a server that hangs: when the last echo brought nothing at
  // all, from servers that answer it, the line is down.
  bool isAlive();
  // Forgets the session key. What the stream still brings under it is read and dropped.
  void clear() { aes_.reset(); }

  void open(const IMServer& server, const SocketCallback& callback, bool quick);
  void onConnect();
  void onData();
  // True when there may be more.
  bool readSome();
  bool readFrames();
  // What comes by this call counts as one portion.
  void together(const std::function<void()>& take);
  void onClose();
  void onError(QAbstractSocket::SocketError error);

  void handle(const CsHeader& header, QByteArray& body);
  void handshake2(const CsHeader& header, const QByteArray& body);
  void handshake4(const CsHeader& header, const QByteArray& body);
  void deliver(const CsHeader& header, QByteArray& body);
  void writeHandshake(int step, const QByteArray& body);

  // To the connect callback while a connect is going on, otherwise to the listeners.
  void report(int code);
  void reportToListeners(int code);
  void endConnect(int code);

  Control& engine_;
  std::unique_ptr<HaleSocket, QScopedPointerDeleteLater> socket_;
  FrameReader reader_;
  QTimer nextPortion_;
  std::unique_ptr<AESKey> aes_;
  QByteArray baKey_;  // of the last session; nothing but the next one replaces it
  QString keyPart_;
  bool quick_ = false;
  bool reading_ = false;
  bool echoes_ = false;             // a server has answered an echo
  qint64 openedAt_ = 0;             // ticks
  qint64 patienceMs_ = SILENCE_MS;  // with the silence after an echo
  std::optional<qint64> silentAt_;  // ticks: an echo was sent, and nothing has come since
  SocketCallback connectCallBack_;
  ReceiveCallBack receiveCallBack_;
};

}  // namespace velmora
