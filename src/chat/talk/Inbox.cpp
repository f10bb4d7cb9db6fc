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

// --- The server's store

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
  // Nothing is left to try again.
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
  // Other failures end by themselves as a rule, as when another program holds the file.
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

// Messages that came together are stored together: each writing to the disk takes its time.
void Inbox::takeArrived() {
  const Messages stored = std::exchange(stored_, {});
  if (stalled_) return;  // the server gives them again
  const Messages live = std::exchange(live_, {});
  const auto keep = [this](const Messages& messages, bool areLive) {
    bool kept = messages.empty();
    if (!kept) guarded("chat messages", [&] { kept = keep_(messages, areLive); });
    return kept;
  };
  // Those that found no room earlier are among the stored ones too, and would count as old.
  if (!keep(live, true) || !keep(stored, false)) {
    // Live ones wait here: the server may have no copy of them.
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
