#include "imsocket/line/Control.h"

#include "imsocket/SocketErrorCode.h"
#include "imsocket/client/Decode.h"
#include "imsocket/line/AgreeUtil.h"
#include "imsocket/line/CustomSocket.h"
#include "imsocket/line/Debug.h"
#include "runtime/Clock.h"
#include "runtime/Guard.h"
#include "runtime/Limits.h"

namespace velmora {
namespace {

QString name(const std::string& sent) {
  return QString::fromStdString(sent);
}

constexpr auto BYTES = [](const auto& held) {
  return sizeof held + sizeof *held.envelope + held.envelope->ByteSizeLong();
};

}  // namespace

Control& Control::getInstance() {
  // Never destroyed, since the app may still send something while it exits.
  static Control* const control = new Control;
  return *control;
}

Control::Control() = default;
Control::~Control() = default;

ICustomSocket& Control::socket() {
  if (!socket_) {
    socket_ = std::make_unique<CustomSocket>(*this);
    socket_->receiveCallBack_ = [this](const QByteArray& body, int dataType) { receive(body, dataType); };
  }
  return *socket_;
}

void Control::registerIReceiveChild(const std::string& cmd, IReceiver& receiver) {
  receivers_[cmd] = &receiver;
}

void Control::addReq(const ReqContextItem& item) {
  if (!socket_) return trace("IMSocket Debug::Socket未被初始化");
  if (!socket_->aes_ && item.isEncrypt) return trace("IMSocket Debug::Socket握手未成功");
  const quint32 seq = ++seq_;

  QByteArray body;
  if (item.content) {
    item.content->SerializeToString(&body_);
    AgreeUtil::createPBHeader(item.cmd, item.subCmd, uid, seq, sourceDetail, body_, body);
  }
  const int plainLength = int(body.size());
  if (item.isEncrypt && plainLength > 0) body = SocketUtil::encrypt(*socket_->aes_, body).data;
  const int length = int(body.size());
  const int status =
      item.sendType == HEADER_CMD_QUICK_CONNECT ? ProtoFlag::CONNECT_STATUS_STEP_1 : ProtoFlag::CONNECT_STATUS_OK;
  // Store the request before it is sent. If the connection is lost, send() calls listeners, which may drop all stored
  // requests. If this one were stored only afterwards, it would remain, and its callback would still be called.
  if (item.callBack) pending_.insert({seq, item});
  socket_->send(SocketUtil::writeCsHeader(item.sendType, status, plainLength, length, length, item.isEncrypt), body);
  if (traced())
    trace(QString("IMSocket Debug::Send(%1:%2sendType:%3flag:%4)")
              .arg(name(item.cmd), name(item.subCmd), QString::number(item.sendType), QString::number(status)));
}

void Control::receive(const QByteArray& bytes, int dataType) {
  const auto envelope = decode<proto::CProtocolServerResp>(bytes);
  if (!envelope) return;
  if (envelope->type() == proto::PACK_TYPE_RESP) {
    reply(envelope, dataType);
  } else if (envelope->type() == proto::PACK_TYPE_NOTIFY) {
    if (envelope->protocol_content().size() > limits::MESSAGE_BYTES) return trace("IMSocket Debug::Notify too long");
    if (gate_) return notify(envelope, dataType);
    held_.push_back({envelope, dataType, owner()});
    // If the held notifications take too much memory, drop the largest, so that one sender cannot crowd out the others.
    size_t bytes = 0;
    for (const Held& one : held_) bytes += BYTES(one);
    if (bytes > limits::WAITING_BYTES) held_.erase(std::ranges::max_element(held_, {}, BYTES));
  }
}

void Control::reply(const Envelope& envelope, int dataType) {
  const auto found = pending_.find(envelope->seq());
  if (found == pending_.end()) return;
  if (traced())
    trace(QString("IMSocket Debug::Receive(%1:%2) Code::%3")
              .arg(name(envelope->cmd()), name(envelope->sub_cmd()), QString::number(envelope->code())));
  const auto receiver = receivers_.find(envelope->cmd());
  if (receiver == receivers_.end()) return;

  // Remove the request first: if the callback ran the event loop, a second reply or a time-out could call it again.
  auto request = pending_.extract(found);
  ReqContextItem item = request.mapped();
  item.content = envelope;
  item.dataType = dataType;
  bool taken = true;
  guarded("IM reply", [&] { taken = receiver->second->receive(item); });
  if (!taken) pending_.insert(std::move(request));
}

void Control::notify(const Envelope& envelope, int dataType) {
  if (traced()) trace(QString("IMSocket Debug::Notify(%1:%2)").arg(name(envelope->cmd()), name(envelope->sub_cmd())));
  const auto receiver = receivers_.find(envelope->cmd());
  if (receiver == receivers_.end()) return;
  ReqContextItem item;
  item.cmd = envelope->cmd();
  item.subCmd = envelope->sub_cmd();
  item.content = envelope;
  item.dataType = dataType;
  guarded("IM notification", [&] { std::ignore = receiver->second->receive(item); });
}

void Control::setGate(bool open) {
  gate_ = open;
  if (!open) return;
  const auto deliver = [this] {
    for (const Held& held : std::exchange(held_, {}))
      if (concerns(held.owner)) notify(held.envelope, held.dataType);
  };
  socket_ ? socket_->together(deliver) : deliver();
}

bool Control::isLoggedIn() const {
  return socket_ && socket_->getConnected() && socket_->aes_ && earlierUid_.isNull();
}

void Control::sessionStarted() {
  earlierUid_ = uid;
  std::exchange(pending_, {}).clear();
  std::erase_if(held_, [this](const Held& held) {
    const auto receiver = receivers_.find(held.envelope->cmd());
    return receiver != receivers_.end() && receiver->second->endsWithConnection(held.envelope->sub_cmd());
  });
}

void Control::loginBegins(const QString& account) {
  if (std::exchange(account_, account) != account)
    std::erase_if(held_, [](const Held& held) { return held.owner == NOBODY; });
}

void Control::loggedIn() {
  earlierUid_ = QString();
  for (Held& held : held_)
    if (held.owner == NOBODY) held.owner = uid;
}

void Control::polling() {
  const qint64 now = Clock::instance().ticks();
  std::vector<quint32> numbers;
  for (const auto& [seq, item] : pending_) numbers.push_back(seq);
  for (const quint32 seq : numbers) {
    const auto found = pending_.find(seq);
    if (found == pending_.end()) continue;
    const ReqContextItem& waiting = found->second;
    const qint64 elapsed = now - waiting.time;
    const bool again = waiting.retryCount > 0;
    if (again ? elapsed <= waiting.timeOut : elapsed < waiting.timeOut) continue;

    // Remove the request first: the callback, or a listener after a failed send, may clear pending_ and so destroy it.
    ReqContextItem item = std::move(pending_.extract(found).mapped());
    if (again) {
      --item.retryCount;
      item.time = now;
      addReq(item);
    } else {
      SocketDataAgent agent;
      agent.code = SocketErrorCode::SEND_DATA_TIMEOUT;
      agent.args = item.args;
      guarded("IM time-out", [&] { item.callBack(agent); });
    }
  }
}

void Control::clear() {
  std::exchange(pending_, {}).clear();
  if (socket_) socket_->clear();
  trace("清理历史资源完成");
}

void Control::keepLive(int channelId) {
  if (!socket_ || !socket_->aes_) return;
  QByteArray body(16, '\0');
  qToBigEndian<qint32>(channelId, body.data());
  body = SocketUtil::encrypt(*socket_->aes_, body).data;
  const int length = int(body.size());
  socket_->send(SocketUtil::writeCsHeader(HEADER_CMD_KEEPALIVE, ProtoFlag::CONNECT_STATUS_OK, length, length, length),
                body);
  trace("IMSocket Debug::KeepLive channelId:" + QString::number(channelId));
}

void Control::echo() {
  if (!socket_ || socket_->isAlive()) sendBare(HEADER_CMD_ECHO_TEST, "IMSocket Debug::Echo");
}

void Control::setBackground() {
  sendBare(HEADER_CMD_SET_BACKGROUND, "IMSocket Debug::setBackground");
}

void Control::sendBare(int headerCmd, const QString& line) {
  if (!socket_) return;
  socket_->send(SocketUtil::writeCsHeader(headerCmd, ProtoFlag::CONNECT_STATUS_OK, 0, 0, 0), {});
  trace(line);
}

QByteArray Control::getEncryptKey() {
  if (!socket_) return {};
  const auto key = AESKey::make(socket_->baKey_);
  if (!key) return {};
  QByteArray bytes = socket_->baKey_;
  return SocketUtil::encrypt(*key, bytes).data;
}

}  // namespace velmora
