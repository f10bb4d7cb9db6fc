/*
 * Serves the chat line over TCP. A session cuts the incoming bytes into frames, hands out an AES
 * key in a handshake of four steps, then decrypts each request, runs the operation registered for
 * its cmd and sub_cmd, and sends the answer back. Handshake frames and quick connects go
 * unencrypted; other requests need the key. The server owns the sessions, and also the keys and
 * their users, which outlast a connection so that resume() can restore a login. The settings in
 * temper and the faults from calls_ can delay, alter or suppress what is sent.
 */
#include "localserver/line/IMServer.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/socket.h>

#include <QtCore/QTimer>
#include <QtCore/QtEndian>

#include "localserver/calls/Forgery.h"

namespace localserver {
namespace {

using velmora::proto::CProtocolClientReq;
using velmora::proto::CProtocolServerResp;

// Twelve words, big-endian. The magic number is at offset 4, the command at 8, four single bytes
// at 16 to 19, the length before encryption at 20 and the length of the body at 28. read() and
// sendFrame() must agree on this.
constexpr int HEADER = 48;
constexpr qint32 MAGIC = 0x20110708;
// 16 MiB. Limits how much read() collects while it waits for the rest of a frame.
constexpr qint32 MAX_BODY = 16 << 20;
constexpr char STEP_OK = 5, KEY_PLAIN = 1, PLAIN = 1, AES = 2, UNCOMPRESSED = 1;
enum : qint32 {
  HANDSHAKE = 1,
  COMMON = 2,
  KEEPALIVE = 3,
  LOGOUT = 5,
  QUICK_CONNECT = 8,
  SET_BACKGROUND = 9,
  ECHO = 10
};

qint32 wordAt(const QByteArray& bytes, int offset) {
  return qFromBigEndian<qint32>(bytes.constData() + offset);
}

QByteArray words(std::initializer_list<qint32> values) {
  QByteArray bytes;
  for (const qint32 value : values) {
    const qint32 big = qToBigEndian(value);
    bytes.append(reinterpret_cast<const char*>(&big), sizeof big);
  }
  return bytes;
}

// Encrypts or decrypts whole blocks, each independently of the others.
QByteArray aes(const QByteArray& key, const QByteArray& blocks, bool encrypt) {
  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                EVP_CIPHER_CTX_free);
  // A key of any other size is used as a 128-bit one, so it must have at least 16 bytes.
  const EVP_CIPHER* kind = key.size() == 32   ? EVP_aes_256_ecb()
                           : key.size() == 24 ? EVP_aes_192_ecb()
                                              : EVP_aes_128_ecb();
  QByteArray out(blocks.size(), 0);
  int length = 0;
  EVP_CipherInit_ex(context.get(), kind, nullptr, reinterpret_cast<const uchar*>(key.constData()), nullptr, encrypt);
  // With padding on, decryption would hold back the last block until a final call, which is not
  // made here. Without it, the input must be a multiple of 16 bytes, or the incomplete block is
  // lost.
  EVP_CIPHER_CTX_set_padding(context.get(), 0);
  EVP_CipherUpdate(context.get(), reinterpret_cast<uchar*>(out.data()), &length,
                   reinterpret_cast<const uchar*>(blocks.constData()), int(blocks.size()));
  out.truncate(length);
  return out;
}

// Fills up with zeros: 20 bytes become 32, while 16 stay 16. Zeros cannot be told from data
// afterwards, so the header carries the length before padding.
QByteArray padded(QByteArray bytes) {
  return bytes.append((16 - bytes.size() % 16) % 16, '\0');
}

}  // namespace

IMSession::IMSession(IMServer& server, QTcpSocket* socket)
    : server_(server), manners_(server.calls_, World::clock, server.letters_), socket_(socket) {}

// TCP keeps no message boundaries, so one call may find part of a frame or several. What is
// incomplete stays in input_ for the next call.
void IMSession::read() {
  input_ += socket_->readAll();
  while (input_.size() >= HEADER) {
    const qint32 length = wordAt(input_, 28);
    // After a wrong magic number or length, the start of the next frame cannot be found, so the
    // connection ends. The length is checked before it is used to wait for a body.
    if (wordAt(input_, 4) != MAGIC || length < 0 || length > MAX_BODY) return close();
    if (input_.size() < HEADER + length) return;
    Frame frame;
    frame.cmd = wordAt(input_, 8);
    frame.step = input_[16];
    frame.keyMethod = input_[17];
    frame.cipher = input_[18];
    frame.compression = input_[19];
    frame.plainLength = wordAt(input_, 20);
    frame.body = input_.mid(HEADER, length);
    input_.remove(0, HEADER + length);
    // The session may be gone when the delay is over, so the callback holds a weak pointer and its
    // own copy of the frame.
    if (const int lateMs = server_.temper.lateMs)
      server_.calls_.later(lateMs, [self = weak_from_this(), frame] {
        if (const auto session = self.lock(); session && session->open()) session->take(frame);
      });
    else
      take(frame);
    // The frame may have ended the connection; the frames behind it are then left alone.
    if (!open()) return;
  }
}

void IMSession::take(const Frame& frame) {
  if (frame.cmd == HANDSHAKE && frame.step == 1) {
    QByteArray part(8, 0);
    RAND_bytes(reinterpret_cast<uchar*>(part.data()), int(part.size()));
    const QByteArray body = words({1, qint32(part.size()), 0, 0}) + part;
    return sendFrame(HANDSHAKE, 2, PLAIN, qint32(body.size()), body);
  }
  if (frame.cmd == HANDSHAKE && frame.step == 3) {
    // The third step must match byte for byte: the size as a word, a zero word, then the text
    // behind its length in two bytes. A text of 10 bytes gives a size of 12 and a body of 20
    // bytes.
    const QByteArray text = server_.keyPart_.toUtf8();
    const quint16 count = qToBigEndian(quint16(text.size()));
    const QByteArray expected = QByteArray(reinterpret_cast<const char*>(&count), 2) + text;
    if (frame.body != words({qint32(expected.size()), 0}) + expected) return close();
    key_ = QByteArray(server_.temper.keyLength, 0);
    RAND_bytes(reinterpret_cast<uchar*>(key_.data()), int(key_.size()));
    // Stored under the key encrypted with itself. A client that knows the key can compute the same
    // bytes and present them to resume() on a new connection.
    server_.keys_.insert(aes(key_, padded(key_), true), key_);
    const QByteArray body = words({qint32(key_.size()), 0}) + key_;
    return sendFrame(HANDSHAKE, 4, PLAIN, qint32(body.size()), body);
  }
  if (frame.cmd == ECHO) return sendFrame(ECHO, STEP_OK, AES, 0, {});
  if (frame.cmd == SET_BACKGROUND) return;
  if (frame.cmd == LOGOUT) {
    // The key itself stays known, but no longer leads to a user. The uid is cleared before the
    // callback runs, so sessions() no longer finds this session under it.
    server_.users_.remove(key_);
    if (const quint64 left = std::exchange(uid, 0); left && server_.onLogout) server_.onLogout(left);
    return;
  }
  if (frame.cmd == KEEPALIVE) {
    ++server_.keepAlives;
    manners_.hearKeepAlive();
    return;
  }
  answer(frame);
}

void IMSession::answer(const Frame& frame) {
  if (frame.cipher == AES && (key_.isEmpty() || frame.body.size() % 16 != 0)) return close();
  // Cutting to the length from the header removes the zeros added as padding. A negative length
  // counts as 0.
  const QByteArray plain =
      frame.cipher == AES ? aes(key_, frame.body, false).left(std::max(frame.plainLength, 0)) : frame.body;
  CProtocolClientReq request;
  if (!request.ParseFromArray(plain.constData(), int(plain.size()))) return close();
  // Only the request of a quick connect may be sent unencrypted.
  if (frame.cipher != AES && frame.cmd != QUICK_CONNECT) return close();
  sourceType = request.source_type();
  if (server_.keepRequests) server_.requests.push_back(request);
  // If a garbled answer has given the client a wrong uid, pass 0: then Manners does not complain about that uid.
  const bool isMisled = server_.calls_.untruths.has(QString::number(request.uid()));
  manners_.hear(request, isMisled ? 0 : uid);

  CProtocolServerResp envelope;
  envelope.set_cmd(request.cmd());
  envelope.set_sub_cmd(request.sub_cmd());
  envelope.set_ver("1.0.0");
  envelope.set_seq(request.seq());
  envelope.set_type(velmora::proto::PACK_TYPE_RESP);
  // The key is the pair of both names. An unknown pair gets a default Operation, so it still
  // passes through the steps below.
  const auto found = server_.operations_.find({request.cmd(), request.sub_cmd()});
  // A copy, because the handler may register the operation again, which would destroy the handler while it runs.
  const Operation operation = found == server_.operations_.end() ? Operation() : found->second;
  Call call = operation.read(request);
  call.uid = uid;
  // One request can carry another call inside it. The outer call is judged on its own, then the
  // inner one takes its place for the rest; the uid must be set again because the call is
  // replaced.
  if (auto carried = operation.carried(request)) {
    server_.calls_.judge(call);
    call = *std::move(carried);
    call.uid = uid;
  }
  // May run after this method has returned, so it holds copies. It repeats the operation on the
  // sessions that the user has by then, and drops the content of the reply.
  call.again = [&server = server_, uid = uid, operation, request] {
    std::string unread;
    for (const auto& session : server.sessions(uid)) operation.reply(*session, request, unread);
  };
  const auto [fault, deliver] = server_.calls_.receive(call);
  // For these two faults the operation does not run, so the request changes nothing that a handler
  // would change.
  if (fault.kind == Fault::SILENT) return;
  if (fault.kind == Fault::HUNG_UP) return deliver([self = shared_from_this()] { self->reset(); }, false);
  const auto [code, isDone] =
      operation.answer(*this, request, fault, *envelope.mutable_protocol_content(), server_.calls_.untruths);
  envelope.set_code(code);
  if (fault.kind == Fault::SCRIPTED && fault.text.isNull()) envelope.clear_protocol_content();
  // Must follow the operation, which may have logged the user in or resumed a session and so
  // changed uid. From here on, the key leads to this user.
  if (uid) server_.users_.insert(key_, uid);
  if (envelope.code() == IMServer::NO_ANSWER) return;
  // Delivery may come later, so the callback keeps the session alive and owns a copy of the
  // envelope.
  const auto send = [self = shared_from_this(), envelope, cmd = frame.cmd] {
    self->sendEnvelope(envelope, cmd, cmd == QUICK_CONNECT);
  };
  deliver(send, isDone);
}

// Sends a message that answers no request, hence the sequence number 0. Without a key,
// sendEnvelope() sends nothing.
void IMSession::notify(const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message) {
  CProtocolServerResp envelope;
  envelope.set_cmd(cmd);
  envelope.set_sub_cmd(subCmd);
  envelope.set_ver("1.0.0");
  envelope.set_seq(0);
  envelope.set_code(velmora::proto::PB_RESP_SUCCESS);
  envelope.set_type(velmora::proto::PACK_TYPE_NOTIFY);
  message.SerializeToString(envelope.mutable_protocol_content());
  sendEnvelope(envelope, COMMON, false);
  manners_.tell(cmd, subCmd, message);
}

// Takes the key encrypted with itself, as stored in the handshake. Returns true for a known key
// even if its user has logged out; uid is then 0.
bool IMSession::resume(const std::string& proof) {
  const auto found = server_.keys_.constFind(QByteArray::fromStdString(proof));
  if (found == server_.keys_.cend()) return false;
  key_ = *found;
  uid = server_.users_.value(key_);
  return true;
}

void IMSession::sendEnvelope(const CProtocolServerResp& envelope, qint32 headerCmd, bool plain) {
  // Works on a copy, because the caller's envelope must not change. The forged link is noted as
  // untrue before the message that contains it goes out.
  CProtocolServerResp sent = envelope;
  if (!plain && !forgedLink.isEmpty()) {
    server_.calls_.untruths.noteUntrue(forgedLink);
    sent.set_protocol_content(forgedMessage(envelope.protocol_content(), forgedLink));
  }
  const QByteArray bytes = QByteArray::fromStdString(sent.SerializeAsString());
  if (plain) return sendFrame(headerCmd, 1, PLAIN, qint32(bytes.size()), bytes);
  // The header gets the length before padding, so that the receiver can cut off the zeros.
  if (!key_.isEmpty()) sendFrame(headerCmd, STEP_OK, AES, qint32(bytes.size()), aes(key_, padded(bytes), true));
}

// Handshake, answers and notices all pass through here, so temper.silent stops them all, and
// temper.spoil can change a complete frame just before it is sent.
void IMSession::sendFrame(qint32 cmd, char step, char cipher, qint32 plainLength, const QByteArray& body) {
  if (server_.temper.silent) return;
  const qint32 length = qint32(body.size());
  QByteArray frame = words({1, MAGIC, cmd, 0x01234567});
  frame.append(step).append(KEY_PLAIN).append(cipher).append(UNCOMPRESSED);
  frame += words({plainLength, length, length, 0, 0, 0, 0}) + body;
  if (server_.temper.spoil) frame = server_.temper.spoil(*this, frame);
  sendBytes(frame);
}

void IMSession::sendBytes(const QByteArray& bytes) {
  if (!open()) return;
  // With oneByOne, queue the bytes. sendSlowly() sends one in each turn of the event loop, so that they do not arrive
  // together.
  if (!server_.temper.oneByOne && output_.isEmpty()) {
    // Reached only with an empty queue. Otherwise new bytes would overtake those still waiting,
    // even if oneByOne has been switched off meanwhile.
    socket_->write(bytes);
    return;
  }
  // Asked before the bytes are added. If the queue was not empty, a chain of sendSlowly() calls is
  // already running, and a second one must not start.
  const bool idle = output_.isEmpty();
  output_ += bytes;
  if (idle) sendSlowly();
}

void IMSession::sendSlowly() {
  if (!open() || output_.isEmpty()) return;
  socket_->write(output_.constData(), 1);
  socket_->flush();
  output_.remove(0, 1);
  // The socket is the timer's context, so the call is dropped if the socket is deleted first.
  QTimer::singleShot(0, socket_, [self = shared_from_this()] { self->sendSlowly(); });
}

// Bytes already given to the socket are still sent before it closes, unlike in reset(). Those left
// in output_ are not.
void IMSession::close() {
  if (socket_) socket_->disconnectFromHost();
}

void IMSession::reset() {
  if (!socket_) return;
  // If a socket is closed with a linger time of 0, the system sends a reset in place of a regular end.
  const linger none{1, 0};
  setsockopt(int(socket_->socketDescriptor()), SOL_SOCKET, SO_LINGER, &none, sizeof none);
  socket_->abort();
}

IMServer::IMServer(World& world)
    : keepRequests(world.options.keepsCalls), world_(world), calls_(world.calls), keyPart_(world.options.keyPart) {
  QObject::connect(&listener_, &QTcpServer::newConnection, &listener_, [this] { accept(); });
}

IMServer::~IMServer() {
  gone();
}

// Port 0 stands for the port held in port_, which each success updates, so a server that was gone
// can come back where clients expect it.
bool IMServer::listen(const QHostAddress& host, quint16 port) {
  if (!listener_.listen(host, port ? port : port_)) return false;
  port_ = listener_.serverPort();
  return true;
}

void IMServer::gone() {
  listener_.close();
  // The list is emptied first. Each socket is cut off from its handlers before abort(), which
  // would otherwise run the one for `disconnected`. Callbacks may still hold a session, so its
  // pointer to the socket is cleared. Keys and users stay, so clients can resume after a new
  // listen().
  for (const auto& session : std::exchange(sessions_, {}))
    if (QTcpSocket* const socket = session->socket_) {
      socket->disconnect();
      socket->abort();
      socket->deleteLater();
      session->socket_.clear();
    }
}

void IMServer::breakLines() {
  // Walks through a copy, because a reset makes the handler in accept() remove the session from
  // sessions_.
  for (const auto& session : sessions()) session->reset();
}

void IMServer::accept() {
  while (QTcpSocket* const socket = listener_.nextPendingConnection()) {
    // Small frames go out at once instead of being gathered by the system.
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    const std::shared_ptr<IMSession> session(new IMSession(*this, socket));
    sessions_.push_back(session);
    // The handlers hold the session, so it lives at least as long as the socket's connections,
    // even after it has left sessions_.
    QObject::connect(socket, &QTcpSocket::readyRead, socket, [session] { session->read(); });
    QObject::connect(socket, &QTcpSocket::disconnected, socket, [this, session] {
      std::erase(sessions_, session);
      session->socket_->deleteLater();
    });
  }
}

// Replaces just the reply of an operation that is already registered; its other parts stay.
void IMServer::onRaw(const std::string& cmd, const std::string& subCmd, Reply reply) {
  operations_[{cmd, subCmd}].reply = std::move(reply);
  calls_.serve(QString::fromStdString(cmd + '.' + subCmd));
}

// Returns how many sessions were addressed, 0 if the user has none. A uid of 0 addresses all
// sessions.
int IMServer::notify(quint64 uid, const std::string& cmd, const std::string& subCmd,
                     const google::protobuf::Message& message) {
  const auto all = sessions(uid);
  for (const auto& session : all) session->notify(cmd, subCmd, message);
  return int(all.size());
}

bool IMServer::isSpeaking() const {
  return std::ranges::any_of(
      sessions_, [](const auto& session) { return session->open() && session->socket_->bytesToWrite() > 0; });
}

// A uid of 0 selects all sessions, including those not logged in. The result is a copy that shares
// ownership, so callers may close sessions while they go through it.
std::vector<std::shared_ptr<IMSession>> IMServer::sessions(quint64 uid) const {
  std::vector<std::shared_ptr<IMSession>> found;
  for (const auto& session : sessions_)
    if (uid == 0 || session->uid == uid) found.push_back(session);
  return found;
}

void IMServer::inspect() const {
  for (const auto& session : sessions_) session->manners_.inspect(session->uid);
}

}  // namespace localserver
