#include "imsocket/line/CustomSocket.h"

#ifdef Q_OS_LINUX
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#endif

#include <QtCore/QPointer>
#include <QtCore/QtEndian>

#include "imsocket/SocketErrorCode.h"
#include "imsocket/line/Control.h"
#include "imsocket/line/Debug.h"
#include "runtime/Clock.h"
#include "runtime/Guard.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

template <class Number>
QByteArray bigEndian(Number value) {
  QByteArray bytes(sizeof value, Qt::Uninitialized);
  qToBigEndian(value, bytes.data());
  return bytes;
}

}  // namespace

CustomSocket::CustomSocket(Control& engine) : engine_(engine) {
  nextPortion_.setSingleShot(true);
  nextPortion_.callOnTimeout([this] { guarded("IM socket", [this] { onData(); }); });
}

void CustomSocket::init(int clientType) {
  closeSocket();
  engine_.clientType = clientType;
  socket_.reset(new HaleSocket);
  // Signals of a former socket are ignored: it may still emit some after it was replaced.
  const auto subscribe = [this, socket = socket_.get()](auto signal, auto method) {
    QObject::connect(socket, signal, socket, bound([this, socket, method](auto... what) {
                       if (socket_.get() == socket) guarded("IM socket", [&] { (this->*method)(what...); });
                     }));
  };
  subscribe(&QAbstractSocket::connected, &CustomSocket::onConnect);
  subscribe(&QIODevice::readyRead, &CustomSocket::onData);
  subscribe(&QAbstractSocket::disconnected, &CustomSocket::onClose);
  subscribe(&QAbstractSocket::errorOccurred, &CustomSocket::onError);
  trace("IMSocket Debug::Init Socket");
}

void CustomSocket::connect(const IMServer& server, const SocketCallback& callback) {
  open(server, callback, false);
}

void CustomSocket::quickConnect(const IMServer& server, const SocketCallback& callback) {
  open(server, callback, true);
}

void CustomSocket::open(const IMServer& server, const SocketCallback& callback, bool quick) {
  if (!socket_) return;
  // If the old connection is not closed yet, replace its socket. So none of its data is taken for data of the new one.
  if (socket_->state() != QAbstractSocket::UnconnectedState) init(engine_.clientType);
  clear();
  reader_ = {};
  silentAt_.reset();
  openedAt_ = Clock::instance().ticks();
  connectCallBack_ = callback;
  quick_ = quick;
  keyPart_ = server.keyPart;
  if (quick) aes_ = AESKey::make(baKey_);
  socket_->connectToHost(server.host, server.port);
}

void CustomSocket::closeSocket() {
  clear();
  nextPortion_.stop();
  if (!socket_) return;
  const auto socket = std::move(socket_);
  if (socket->state() == QAbstractSocket::ConnectedState) {
    socket->flush();
    socket->close();
  }
  trace("IMSocket Debug::Socket Close");
}

bool CustomSocket::getConnected() const {
  return socket_ && socket_->state() == QAbstractSocket::ConnectedState;
}

void CustomSocket::send(const QByteArray& header, const QByteArray& body) {
  if (!getConnected()) {
    trace("IMSocket Debug::SocketConnected false");
    return reportToListeners(SocketErrorCode::SOCKET_CLOSE);
  }
  // Do not flush: in the next turn of the event loop, Qt sends all frames together that were written until then.
  socket_->write(header.constData(), CsHeader::HEADER_SIZE);
  if (!body.isEmpty()) socket_->write(body);
}

bool CustomSocket::isAlive() {
  const qint64 now = Clock::instance().ticks();
  if (!silentAt_) silentAt_ = now;
  if (!echoes_ || !getConnected() || now - *silentAt_ < patienceMs_) return true;
  closeSocket();
  trace("IMSocket Debug::Socket Silent");
  reportToListeners(SocketErrorCode::SOCKET_CLOSE);
  return false;
}

void CustomSocket::onConnect() {
  // Frames are many and small. Without this option, a frame could wait for the acknowledgement of the previous one.
  socket_->setSocketOption(QAbstractSocket::LowDelayOption, 1);
#ifdef TCP_USER_TIMEOUT
  // Close the connection if the server does not confirm sent data for a minute. Otherwise a connection that was lost
  // without notice, as in a tunnel, would stay open.
  const unsigned milliseconds = 60'000;
  setsockopt(int(socket_->socketDescriptor()), IPPROTO_TCP, TCP_USER_TIMEOUT, &milliseconds, sizeof milliseconds);
#endif
  if (quick_) return endConnect(aes_ ? SocketErrorCode::SUCCESS : SocketErrorCode::FAILURE);
  writeHandshake(ProtoFlag::CONNECT_STATUS_STEP_1, bigEndian<qint32>(0) + bigEndian<qint32>(0));
  trace("IMSocket Debug::HandShake 1");
}

void CustomSocket::onData() {
  silentAt_.reset();
  // Read one portion per turn of the event loop, however often the socket signals data, so that the window can draw.
  if (nextPortion_.isActive()) return;
  if (readSome() && socket_) nextPortion_.start(0);
}

bool CustomSocket::readSome() {
  reading_ = true;
  const bool more = readFrames();
  reading_ = false;
  dispatch(SocketManage::SOCKET_READ, {});
  return more;
}

void CustomSocket::together(const std::function<void()>& take) {
  if (reading_) return take();
  reading_ = true;
  take();
  reading_ = false;
  dispatch(SocketManage::SOCKET_READ, {});
}

bool CustomSocket::readFrames() {
  const QPointer<HaleSocket> socket = socket_.get();
  CsHeader header;
  QByteArray body;
  // The loop ends if the handler of a frame closes or replaces the socket.
  qint64 bytes = 0;
  for (int frames = 0; socket && socket_.get() == socket; ++frames, bytes += header.enc_Len) {
    if (frames == FRAMES_AT_ONCE || bytes >= limits::PORTION_BYTES) return true;
    switch (reader_.next(*socket, header, body)) {
      case FrameReader::WAIT:
        return false;
      case FrameReader::NONSENSE:
        closeSocket();
        reportToListeners(SocketErrorCode::SOCKET_CLOSE);
        trace("IMSocket Debug::Socket Error CS_HEADER_MAGIC");
        return false;
      case FrameReader::FRAME:
        guarded("IM frame", [&] { handle(header, body); });
    }
  }
  return false;
}

void CustomSocket::onClose() {
  // First handle the frames that arrived before the connection was closed.
  const QPointer<HaleSocket> socket = socket_.get();
  while (readSome()) {
  }
  if (socket_.get() != socket) return;
  trace("IMSocket Debug::SOCKET_CLOSE ");
  report(SocketErrorCode::SOCKET_CLOSE);
}

void CustomSocket::onError(QAbstractSocket::SocketError error) {
  int code = SocketErrorCode::FAILURE;
  switch (HaleSocket::troubleOf(error)) {
    case HaleSocket::NONE:
      return;
    case HaleSocket::IO:
      break;
    case HaleSocket::UNCAUGHT:
      code = SocketErrorCode::SOCKET_UNCAUGHTERROR;
      break;
    case HaleSocket::SECURITY:
      code = SocketErrorCode::SOCKET_SECURITYERROR;
      break;
  }
  trace("IMSocket Debug::Socket Error " + QString::number(code));
  report(code);
}

void CustomSocket::handle(const CsHeader& header, QByteArray& body) {
  switch (header.proto_Flag.connect_status) {
    case ProtoFlag::CONNECT_STATUS_STEP_1:
      if (header.cmd == HEADER_CMD_QUICK_CONNECT) deliver(header, body);
      break;
    case ProtoFlag::CONNECT_STATUS_STEP_2:
      handshake2(header, body);
      break;
    case ProtoFlag::CONNECT_STATUS_STEP_4:
      handshake4(header, body);
      break;
    case ProtoFlag::CONNECT_STATUS_OK:
      if (header.cmd != HEADER_CMD_ECHO_TEST) return deliver(header, body);
      echoes_ = true;
      reportToListeners(SocketErrorCode::SOCKET_ECHO_TEST);
      break;
  }
}

void CustomSocket::handshake2(const CsHeader& header, const QByteArray& body) {
  // The body has four 32-bit numbers, and then the server's part of the key, which is not needed. Only check the length
  // of this part, which is the second number.
  constexpr int WORDS = 16;
  if (header.proto_Flag.unsym_method != ProtoFlag::UNSYM_METHOD_NONE || body.size() < WORDS) return;
  const auto partLength = qFromBigEndian<qint32>(body.constData() + 4);
  if (partLength < 0 || partLength > body.size() - WORDS) return;
  trace("IMSocket Debug::HandShake 2");

  const QByteArray text = keyPart_.toUtf8();
  const QByteArray part = bigEndian(quint16(text.size())) + text;
  writeHandshake(ProtoFlag::CONNECT_STATUS_STEP_3, bigEndian(qint32(part.size())) + bigEndian<qint32>(0) + part);
  trace("IMSocket Debug::HandShake 3");
}

void CustomSocket::handshake4(const CsHeader& header, const QByteArray& body) {
  constexpr int WORDS = 8;
  if (header.proto_Flag.unsym_method != ProtoFlag::UNSYM_METHOD_NONE) return endConnect(SocketErrorCode::FAILURE);
  const qint32 length = body.size() < WORDS ? -1 : qFromBigEndian<qint32>(body.constData());
  auto key = length < 0 || length > body.size() - WORDS ? nullptr : AESKey::make(body.mid(WORDS, length));
  if (!key) {
    trace("IMSocket Debug::HandShake 4 error");
    return endConnect(SocketErrorCode::FAILURE);
  }
  aes_ = std::move(key);
  baKey_ = body.mid(WORDS, length);
  engine_.sessionStarted();
  trace("IMSocket Debug::HandShake 4");
  endConnect(SocketErrorCode::SUCCESS);
}

void CustomSocket::deliver(const CsHeader& header, QByteArray& body) {
  if (header.proto_Flag.compact_method != ProtoFlag::COMPACT_METHOD_NONE || !receiveCallBack_) return;
  if (header.proto_Flag.sym_method == ProtoFlag::SYM_METHOD_NONE) {
    receiveCallBack_(body, SocketDataAgent::ONLINE);
  } else if (header.proto_Flag.sym_method == ProtoFlag::SYM_METHOD_AES) {
    if (const auto plain = SocketUtil::decrypt(aes_.get(), body, header.org_Len))
      receiveCallBack_(*plain, SocketDataAgent::ONLINE);
  }
}

void CustomSocket::writeHandshake(int step, const QByteArray& body) {
  const int length = int(body.size());
  socket_->write(SocketUtil::writeCsHeader(HEADER_CMD_HANDSHAKE, step, length, length, length) + body);
  socket_->flush();
}

void CustomSocket::report(int code) {
  if (!connectCallBack_) return reportToListeners(code);
  const SocketCallback callback = connectCallBack_;
  SocketDataAgent agent;
  agent.code = code;
  callback(agent);
}

void CustomSocket::reportToListeners(int code) {
  SocketDataAgent agent;
  agent.code = code;
  dispatch(SocketManage::SOCKET_ERROR, agent);
}

void CustomSocket::endConnect(int code) {
  if (connectCallBack_) patienceMs_ = std::max(SILENCE_MS, Clock::instance().ticks() - openedAt_);
  // Clear connectCallBack_ first: the callback may call connect(), which sets a new one.
  const SocketCallback callback = std::exchange(connectCallBack_, {});
  SocketDataAgent agent;
  agent.code = code;
  if (callback) callback(agent);
}

}  // namespace velmora
