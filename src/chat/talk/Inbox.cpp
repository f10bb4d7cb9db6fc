#include "chat/talk/Inbox.h"

#include <span>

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
  behind_ = true;
  pages_.getMsg([this](int code) { fetched(code); });
}

void Inbox::fetched(int code) {
  if (code != APIErrorCode::SUCCESS) again_.start(FETCH_AGAIN_MS, [this] { fetch(); });
  endCatchUp();
  // Nothing is left to try again.
  if (!again_.running()) told_ = false;
}

void Inbox::stopFetching() {
  pages_.stop();
  patience_.stop();
  again_.stop();
  behind_ = true;
}

void Inbox::onSocketNotice(const SocketDataAgent& agent) {
  if (agent.code != SocketErrorCode::SOCKET_ECHO_TEST) lineDown();
}

void Inbox::lineDown() {
  stopFetching();
  liveBefore_ = live_.size();
}

void Inbox::stall() {
  stopFetching();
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
  if (isLive) {
    live_.push_back(notify);
  } else {
    stored_.push_back(notify);
    // The store has caught up with what came live on this connection.
    const auto* const first = liveBefore_ < live_.size() ? &live_[liveBefore_] : nullptr;
    if (first && first->msgId == notify.msgId && first->fromUid == notify.fromUid) behind_ = false;
    patience_.stop();
  }
  if (!IMSocket::socket().isReading()) takeArrived();
}

// Messages that came together are stored together: each writing to the disk takes its time.
void Inbox::takeArrived() {
  Batch batch = std::exchange(stored_, {});
  const size_t live = behind_ ? 0 : live_.size();
  if (live > 0) batch.insert(batch.end(), live_.begin(), live_.end());
  bool kept = batch.empty();
  if (!kept) guarded("chat messages", [&] { kept = keep_(batch); });
  // Live ones go on waiting here: the server may have no copy of them.
  if (!kept) return stall();
  if (live > 0) {
    live_.clear();
    liveBefore_ = 0;
    patience_.stop();
    const QSet<QString> silent = std::exchange(unacknowledged_, {});
    for (const MsgSendNotify& notify : std::span(batch).last(live))
      if (!silent.contains(notify.msgId)) acknowledge(notify);
  } else if (!live_.empty() && pages_.running() && !patience_.running()) {
    patience_.start(CATCH_UP_MS, [this] { endCatchUp(); });
  }
}

// The store is empty, or does not answer.
void Inbox::endCatchUp() {
  behind_ = false;
  takeArrived();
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
