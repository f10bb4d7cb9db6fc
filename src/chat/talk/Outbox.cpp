#include "chat/talk/Outbox.h"

#include "chat/ChatEvents.h"
#include "chat/talk/Inbox.h"
#include "imsocket/IMSocket.h"
#include "imsocket/msg/IMsg.h"
#include "mvc/Framework.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"

namespace velmora {

Outbox::Outbox(std::shared_ptr<UserInfo> user) : user_(std::move(user)) {
  IMSocket::msg().addListener(IMsg::MSG_ACK_NOTIFY, {this, &Outbox::msgAckHandler});
  if (IMTimer* const timer = PlatformManager::instance().timer())
    timer->add(RESEND_TIME, {this, &Outbox::reSendMessageHandler});
}

void Outbox::add(const MsgSendReq& request, Settled settled, const MessageRoad& road) {
  const auto pending = std::make_shared<SendMessageData>();
  pending->msgSendReq = std::make_shared<MsgSendReq>(request);
  pending->settled = std::move(settled);
  pending->road = road;
  // If the message has failed before, mark the old attempt as accepted. A late answer to it is then ignored, and only
  // the new attempt reports a result.
  if (const Pending former = givenUp_.take(request.msgId)) former->accepted = true;
  msgsQueue.push_back(pending);
  send(pending);
}

void Outbox::lineUp() {
  ++logins_;
  for (const Pending& pending : std::vector(msgsQueue))
    if (!pending->accepted) send(pending);
}

void Outbox::send(const Pending& pending) {
  pending->sentTicks = Clock::instance().ticks();
  // A user who is logging in counts as offline, too: the server would refuse the message.
  if (user_->isOffline()) return;
  const auto answered = [this, pending, login = logins_, isTmp = pending->msgSendReq->isTmpMsg](const auto& sent) {
    // Ignore a failure if the message is sent again in any case: after the next login, or as a message to a stranger
    // (`isTmpMsg`).
    const bool isLost = login != logins_ || isTmp != pending->msgSendReq->isTmpMsg || user_->isOffline() ||
                        (!sent && sent.failure().code == ResultCode::FAIL_OFFLINE);
    if (sent || !isLost) sendMsgResp(pending, sent);
  };
  if (pending->road) return pending->road(*pending, answered);
  line_.ask<Nothing>(IMSocket::msg(), &IMsg::sendMsg, *pending->msgSendReq, answered);
}

void Outbox::sendMsgResp(const Pending& pending, const Outcome<Nothing>& sent) {
  if (sent) accept(pending);
  // Stop if the message has left the queue. Also stop if the chat service has accepted it: it then stays in the queue
  // until the receiver acknowledges it. Only messages that go through another service have a `road`.
  if (find(pending->msgSendReq->msgId) != pending || (sent && !pending->road)) return;
  const int code = sent ? int(SocketErrorCode::SUCCESS) : sent.failure().serverCode;
  // The receiver is no longer a friend, so the server has refused the message. Mark it as a message to a stranger
  // (`isTmpMsg`), and send it again.
  if (code == MsgErrorCode::PB_MSG_SEND_RESP_USER_NOT_FRIEND && !pending->accepted &&
      !std::exchange(pending->msgSendReq->isTmpMsg, true))
    return send(pending);
  const bool socket = code == SocketErrorCode::FAILURE || code == SocketErrorCode::SEND_DATA_TIMEOUT ||
                      code == SocketErrorCode::SOCKET_CLOSE;
  if (socket && !pending->accepted) Framework::getInstance().broadcast(ChatEvent::MESSAGE_SEND_FAIL, pending);
  settle(pending);
}

void Outbox::msgAckHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<MsgAckNotify>();
  if (!notice || !isAddressedTo(user_->selfUid, notice->toUid)) return;
  const Pending pending = sentAs(notice->ackMsgid);
  if (!pending || pending->msgSendReq->toUid != notice->fromUid)
    return DLogger::log("msgAckHandler sendMessageData null");
  arrived(notice->ackMsgid);
  if (const auto contact = user_->friendData.value(user_->friendMap.value(notice->fromUid, -1)))
    contact->reserve1 = QString::number(Clock::instance().now());
}

bool Outbox::arrived(const QString& msgid) {
  const Pending pending = sentAs(msgid);
  if (!pending) return false;
  accept(pending);
  settle(pending);
  return true;
}

// Resends unacknowledged messages, or gives them up if no resends are left. An attempt without a connection counts,
// too: otherwise a message could wait forever.
void Outbox::reSendMessageHandler() {
  for (const Pending& pending : std::vector(msgsQueue)) {
    if (Clock::instance().ticks() - pending->sentTicks <= RESEND_AGE_MS) continue;
    if (pending->resendCount == 0) {
      settle(pending);
    } else {
      --pending->resendCount;
      send(pending);
    }
  }
}

void Outbox::accept(const Pending& pending) {
  if (std::exchange(pending->accepted, true)) return;
  givenUp_.remove(pending->msgSendReq->msgId);
  std::exchange(pending->settled, nullptr)(true);
}

void Outbox::settle(const Pending& pending) {
  drop(pending->msgSendReq->msgId);
  if (pending->accepted) return;
  givenUp_[pending->msgSendReq->msgId] = pending;
  pending->settled(false);
}

Outbox::Pending Outbox::find(const QString& msgid) const {
  const auto found = std::ranges::find(msgsQueue, msgid, [](const Pending& one) { return one->msgSendReq->msgId; });
  return found == msgsQueue.end() ? nullptr : *found;
}

Outbox::Pending Outbox::sentAs(const QString& msgid) const {
  const Pending pending = find(msgid);
  return pending ? pending : givenUp_.value(msgid);
}

}  // namespace velmora
