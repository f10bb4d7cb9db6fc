#include "chat/talk/Outbox.h"

#include "chat/talk/Inbox.h"
#include "events/ChatEvent.h"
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
  // From now on this one tells how it goes.
  if (const Pending former = givenUp_.take(request.msgId)) former->accepted = true;
  msgsQueue[request.msgId] = pending;
  send(pending);
}

void Outbox::lineUp() {
  ++logins_;
  for (const Pending& pending : msgsQueue.values())
    if (!pending->accepted) send(pending);
}

void Outbox::send(const Pending& pending) {
  pending->sentTicks = Clock::instance().ticks();
  // Also while the login is under way: the server would refuse it.
  if (user_->isOffline()) return;
  const auto answered = [this, pending, login = logins_](const Outcome<Nothing>& sent) {
    // What was lost with its line goes out again on the next.
    const bool isLost =
        login != logins_ || user_->isOffline() || (!sent && sent.failure().code == ResultCode::FAIL_OFFLINE);
    if (sent || !isLost) sendMsgResp(pending, sent);
  };
  if (pending->road) return pending->road(*pending->msgSendReq, answered);
  line_.ask<Nothing>(IMSocket::msg(), &IMsg::sendMsg, *pending->msgSendReq, answered);
}

void Outbox::sendMsgResp(const Pending& pending, const Outcome<Nothing>& sent) {
  if (sent) accept(pending);
  // Settled by another copy, or still to be acknowledged by its receiver.
  if (msgsQueue.value(pending->msgSendReq->msgId) != pending || (sent && !pending->road)) return;
  const int code = sent ? int(SocketErrorCode::SUCCESS) : sent.failure().serverCode;
  const bool socket = code == SocketErrorCode::FAILURE || code == SocketErrorCode::SEND_DATA_TIMEOUT ||
                      code == SocketErrorCode::SOCKET_CLOSE;
  if (socket && !pending->accepted) Framework::getInstance().broadcast(ChatEvent::MESSAGE_SEND_FAIL, pending);
  settle(pending);
}

void Outbox::msgAckHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<MsgAckNotify>();
  if (!notice || !isAddressedTo(user_->selfUid, notice->toUid)) return;
  const Pending pending = msgsQueue.value(notice->ackMsgid, givenUp_.value(notice->ackMsgid));
  if (!pending || pending->msgSendReq->toUid != notice->fromUid)
    return DLogger::log("msgAckHandler sendMessageData null");
  arrived(notice->ackMsgid);
  if (const auto contact = user_->friendData.value(user_->friendMap.value(notice->fromUid, -1)))
    contact->reserve1 = QString::number(Clock::instance().now());
}

void Outbox::arrived(const QString& msgid) {
  const Pending pending = msgsQueue.value(msgid, givenUp_.value(msgid));
  if (!pending) return;
  accept(pending);
  settle(pending);
}

// The tries run out also while the line is down: no message waits for ever without a word.
void Outbox::reSendMessageHandler() {
  for (const Pending& pending : msgsQueue.values()) {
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
  msgsQueue.remove(pending->msgSendReq->msgId);
  if (pending->accepted) return;
  givenUp_[pending->msgSendReq->msgId] = pending;
  pending->settled(false);
}

}  // namespace velmora
