#include "chat/talk/Inbox.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/msg/IMsg.h"
#include "runtime/Guard.h"
#include "sql/SqlHealth.h"
#include "ui/alerts/AlertView.h"

namespace velmora {

Inbox::Inbox(QString uid, Keep keep) : uid_(std::move(uid)), keep_(std::move(keep)) {
  IMSocket::msg().addListener(IMsg::MSG_NOTIFY, {this, &Inbox::recvMessage});
  IMSocket::socket().addListener(SocketManage::SOCKET_READ, {this, &Inbox::onRead});
  IMSocket::socket().addListener(SocketManage::SOCKET_ERROR, {this, &Inbox::onSocketNotice});
}

// --- Messages that have waited on the server

void Inbox::fetch() {
  if (pages_.running()) return;
  again_.stop();
  stalled_ = false;
  onBehind(true);
  pages_.getMsg([this](const Outcome<Nothing>& all) { fetched(all); });
}

void Inbox::fetched(const Outcome<Nothing>& all) {
  if (!all) again_.start(FETCH_AGAIN_MS, [this] { fetch(); });
  takeArrived();
  if (again_.running()) return;
  // All messages were fetched and stored.
  told_ = false;
  onBehind(false);
}

void Inbox::onSocketNotice(const SocketDataAgent& agent) {
  if (agent.code != SocketErrorCode::SOCKET_ECHO_TEST) lineDown();
}

void Inbox::lineDown() {
  pages_.stop();
  again_.stop();
}

void Inbox::stall() {
  pages_.stop();
  stalled_ = true;
  again_.start(FETCH_AGAIN_MS, [this] { fetch(); });
  if (std::exchange(told_, true)) return;
  // Only a full disk needs the merchant's help. Other failures usually pass, as when another program locks the file.
  AlertView::say(SqlHealth::isDiskFull() ? NO_ROOM : "新消息暂时无法保存，稍后会自动重试。");
}

// --- Messages

void Inbox::recvMessage(const SocketDataAgent& agent) {
  const auto* const notify = agent.as<MsgSendNotify>();
  if (notify && isAddressedTo(uid_, notify->toUid)) take(*notify, agent.type == SocketDataAgent::ONLINE);
}

void Inbox::takeUnacknowledged(const MsgSendNotify& message, bool isLive) {
  if (isLive) unacknowledged_.insert(message.msgId);
  take(message, isLive);
}

void Inbox::take(const MsgSendNotify& notify, bool isLive) {
  (isLive ? live_ : stored_).push_back(notify);
  if (!IMSocket::socket().isReading()) takeArrived();
}

// Stores together the messages that arrived together, since each separate write to the disk takes time.
void Inbox::takeArrived() {
  const Messages stored = std::exchange(stored_, {});
  if (stalled_) return;  // the server will send the messages in `stored` again
  const Messages live = std::exchange(live_, {});
  const auto keep = [this](const Messages& messages, bool areLive) {
    bool kept = messages.empty();
    if (!kept) guarded("chat messages", [&] { kept = keep_(messages, areLive); });
    return kept;
  };
  // Store the messages in `live` first. Those in `stored` had to wait on the server, and may be copies of live ones.
  // Only the first copy is kept, and that from `stored` would be placed too far up, like an older message.
  if (!keep(live, true) || !keep(stored, false)) {
    // Keep live messages for the next attempt: the server may have no copy of them.
    live_.insert(live_.begin(), live.begin(), live.end());
    return stall();
  }
  for (const MsgSendNotify& notify : live)
    if (!unacknowledged_.remove(notify.msgId)) acknowledge(notify);
}

void Inbox::acknowledge(const MsgSendNotify& notify) const {
  MsgAckReq request;
  request.ackMsgId = notify.msgId;
  request.fromUid = uid_;
  request.toUid = notify.fromUid;
  request.sourceType = quint32(std::max(0, notify.fromSourceType));
  request.isTmpMsg = notify.isTmpMsg;
  IMSocket::msg().msgAck(request, nullptr);
}

}  // namespace velmora
