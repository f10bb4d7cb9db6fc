#include "localserver/line/Manners.h"

#include "msg/Msg.pb.h"

namespace localserver {
namespace {

using velmora::proto::CProtocolClientReq;

constexpr qint64 SECOND = 1000, MINUTE = 60 * SECOND, HOUR = 60 * MINUTE;
constexpr qint64 KEEP_ALIVE = 30 * SECOND, COOKIE = 5 * HOUR;
constexpr qint64 GRACE = 5 * SECOND;  // for delays on the network and in a busy client
// The time for a client to store a message and acknowledge it.
constexpr qint64 RECEIPT = 10 * SECOND;

}  // namespace

void Manners::hear(const CProtocolClientReq& request, quint64 uid) {
  const std::string name = request.cmd() + '.' + request.sub_cmd();
  if (request.version() != "1.0.0") complain("the version is " + QString::fromStdString(request.version()));
  if (request.source_type() != velmora::proto::CLIENT_TYPE_MOBILE)
    complain(QString("the client is of type %1").arg(request.source_type()));
  if (!request.has_protocol_content()) complain(QString::fromStdString(name) + " has no content");
  if (uid && request.uid() != uid) complain(QString("%1 comes from %2").arg(name.c_str()).arg(request.uid()));
  if (request.seq() <= seq_) complain(QString("request %1 follows on %2").arg(request.seq()).arg(seq_));
  seq_ = request.seq();

  if (name == "user.login") login_ = now_(), keepAlive_ = cookie_ = listening_ = 0;
  // The first "user.passport_login" after a "user.login" begins the last step of logging in. From then on, clients must
  // send keep-alives.
  if (name == "user.passport_login") {
    if (cookie_ == 0) keepAlive_ = now_();
    cookie_ = now_();
  }
  if (name == "msg.get_offline_msg" && listening_ == 0) listening_ = now_();
  if (name == "msg.ack" || name == "msg.ack_tmp") acknowledge(request, name == "msg.ack_tmp");
  inspect(uid);
}

void Manners::hearKeepAlive() {
  if (keepAlive_ && !isOver(keepAlive_, KEEP_ALIVE - GRACE)) complain("a keep-alive too soon");
  keepAlive_ = now_();
}

void Manners::tell(const std::string& cmd, const std::string& subCmd, const google::protobuf::Message& message) {
  if (cmd != "msg" || (subCmd != "notify" && subCmd != "tmp_notify")) return;
  const auto& letter = dynamic_cast<const velmora::proto::msg::CMsgPBContent&>(message);
  const Letter one{letter.from_uid(), letter.msgid(), subCmd == "tmp_notify"};
  letters_.insert({one, now_()});
  // Also add the message to `former_`, where the client's next connection looks it up. The client may acknowledge the
  // message on that connection while this one still exists.
  former_->insert({one, now_()});
}

void Manners::acknowledge(const CProtocolClientReq& request, bool temporary) {
  velmora::proto::msg::CMsgAckContent receipt;
  if (!receipt.ParseFromString(request.protocol_content())) return;
  const Letter letter{receipt.to_uid(), receipt.ack_msgid(), temporary};
  if (const auto found = letters_.find(letter); found != letters_.end()) letters_.erase(found);
  if (const auto found = former_->find(letter); found != former_->end()) return void(former_->erase(found));
  complain(
      QString("%1 of message %2, which did not come so").arg(temporary ? "ack_tmp" : "ack").arg(receipt.ack_msgid()));
}

void Manners::inspect(quint64 uid) {
  if (uid == 0) return;
  if (isOver(keepAlive_, KEEP_ALIVE + GRACE)) {
    complain("no keep-alive for more than 30 s");
    keepAlive_ = now_();
  }
  if (isOver(cookie_ ? cookie_ : login_, cookie_ ? COOKIE + GRACE : MINUTE)) {
    complain(cookie_ ? "the passport cookie is older than 5 hours" : "a login without a passport cookie");
    cookie_ = now_();
  }
  if (listening_ == 0) return;
  std::erase_if(letters_, [this](const auto& one) {
    const bool isLate = isOver(std::max(one.second, listening_), RECEIPT);
    if (isLate) complain(QString("message %1 was never acknowledged").arg(one.first.id));
    return isLate;
  });
}

}  // namespace localserver
