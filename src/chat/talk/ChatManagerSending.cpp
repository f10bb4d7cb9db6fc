#include "chat/ChatEvents.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatManager.h"
#include "contacts/Disposers.h"
#include "events/ChatEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/msg/IMsg.h"
#include "utils/ReportLog.h"

namespace velmora {

QString ChatManager::newMsgId() {
  // The device's clock may have been set back since the last message.
  if (lastId_ == 0)
    if (const auto last = MsglogProxy::getInstance().lastSent()) lastId_ = last->msgid.toLongLong();
  return QString::number(lastId_ = std::max(lastId_ + 1, Clock::instance().now()));
}

bool ChatManager::sendMessage(const QString& body, const Contact& contact) {
  if (!contact || body.isEmpty()) {
    ReportLog::mtrace("sendMessage参数错误");
    return false;
  }
  const QString id = newMsgId();
  const qint64 now = Clock::instance().now();
  contact->reserve1 = QString::number(now);
  if (!saveNewMsg(contact, {contact->uid, id, body, true, now})) return false;
  const Pending pending = queue(id, body, contact);
  pending->msgSendReq->retryCount = 3;
  pending->msgSendReq->timeOut = 30000;
  pending->settled = bound([this, contact](bool accepted) {
    if (accepted) return;
    ++undelivered_[contact->uid];
    if (contact->isUse) showFailures(contact);
  });
  send(pending);
  return true;
}

void ChatManager::showFailures(const Contact& contact) {
  for (int left = undelivered_.take(contact->uid); left > 0; --left) {
    const auto tip = MsgItem::tip(SEND_FAILED);
    tip->msgid = newMsgId();
    broadcast(ChatEvent::SHOW_MESSAGE, contact, tip, tip->msgid);
  }
}

// --- Voices

std::shared_ptr<MsgVoiceData> ChatManager::saveVoiceCookie(const QString& md5, const Contact& contact,
                                                           qint64 durationMs) {
  if (!contact || md5.isEmpty()) {
    ReportLog::mtrace("saveVoiceCookie null");
    return nullptr;
  }
  const QString id = newMsgId();
  const QString body = MsgXMLAnalysis::createVoiceMsgXml(md5, ownName(), durationMs, MsgVoiceData::SENDING);
  contact->reserve1 = id;
  const auto item = saveNewMsg(contact, {contact->uid, id, body, true, Clock::instance().now()}, {.isVoice = true});
  return item ? item->msgVoiceData : nullptr;
}

void ChatManager::sendVoice(const QString& mid, const Contact& contact, std::function<void(bool)> done) {
  for (const MsglogRow& row : contact ? sqlManager->msglog_getByMid(mid) : std::vector<MsglogRow>()) {
    pugi::xml_document document;
    if (row.uid != contact->uid || !row.isrecrived || !MsgXMLAnalysis::parse(row.content, document)) continue;
    const pugi::xml_node voice = document.document_element().child("voice");
    if (!voice) continue;
    // Each try bears the same id, so that he gets it once.
    const QString body = MsgXMLAnalysis::createVoiceMsgXml(QString::fromUtf8(voice.attribute("s").value()), ownName(),
                                                           qint64(voice.attribute("t").as_double()));
    const Pending pending = queue(mid, body, contact);
    pending->settled = std::move(done);
    send(pending);
    return userInfoManager->addRecentContacts(contact);
  }
  ReportLog::mtrace("sendVoice error");
  done(false);
}

void ChatManager::saveVoiceStatus(const QString& uid, const MsgVoiceData& voice, int status) {
  for (const MsglogRow& row : sqlManager->msglog_getByMid(voice.voiceMid)) {
    pugi::xml_document document;
    if (row.uid != uid || !MsgXMLAnalysis::parse(row.content, document)) continue;
    pugi::xml_node node = document.document_element().child("voice");
    if (QString::fromUtf8(node.attribute("s").value()) != voice.voiceMd5 || node.attribute("status").as_int() == status)
      continue;
    node.remove_attribute("status");
    node.append_attribute("status") = status;
    MsglogProxy::getInstance().updateContent(row.id, MsgXMLAnalysis::write(document));
  }
}

// --- What is on its way

ChatManager::Pending ChatManager::queue(const QString& id, const QString& body, const Contact& contact) {
  const auto request = std::make_shared<MsgSendReq>();
  request->msgId = id;
  request->msgData = body;
  request->fromUid = userInfo->selfUid;
  request->toUid = contact->uid;
  request->time = QString::number(Clock::instance().now() / 1000);
  request->isTmpMsg = contact->validated != FriendVerificationType::VALIDAT;
  const auto pending = std::make_shared<SendMessageData>();
  pending->msgSendReq = request;
  pending->sentTicks = Clock::instance().ticks();
  return msgsQueue[id] = pending;
}

void ChatManager::send(const Pending& pending) {
  IMSocket::msg().sendMsg(*pending->msgSendReq,
                          bound([this, pending](const SocketDataAgent& agent) { sendMsgResp(pending, agent.code); }));
}

void ChatManager::sendMsgResp(const Pending& pending, int code) {
  // Settled by another copy, or the user's time is over.
  if (msgsQueue.value(pending->msgSendReq->msgId) != pending) return;
  if (code == SocketErrorCode::SUCCESS) {
    pending->accepted = true;
    if (const auto settled = std::exchange(pending->settled, nullptr)) settled(true);
    return;
  }
  const bool socket = code == SocketErrorCode::FAILURE || code == SocketErrorCode::SEND_DATA_TIMEOUT ||
                      code == SocketErrorCode::SOCKET_CLOSE;
  if (socket && !pending->accepted) broadcast(ChatEvent::MESSAGE_SEND_FAIL, pending);
  settle(pending);
}

void ChatManager::msgAckHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<MsgAckNotify>();
  if (!notice || !isMine(notice->toUid)) return;
  const Pending pending = msgsQueue.value(notice->ackMsgid);
  if (!pending || pending->msgSendReq->toUid != notice->fromUid)
    return ReportLog::mtrace("msgAckHandler sendMessageData null");
  pending->accepted = true;
  settle(pending);
  if (const Contact contact = userInfoManager->getFriend(notice->fromUid))
    contact->reserve1 = QString::number(Clock::instance().now());
}

void ChatManager::reSendMessageHandler() {
  const auto now = Clock::instance().ticks();
  for (const Pending& pending : msgsQueue.values()) {
    if (pending->resendCount == 0) {
      settle(pending);
    } else if (now - pending->sentTicks > RESEND_AGE_MS) {
      --pending->resendCount;
      send(pending);
    }
  }
}

void ChatManager::settle(const Pending& pending) {
  msgsQueue.remove(pending->msgSendReq->msgId);
  if (const auto settled = std::exchange(pending->settled, nullptr)) settled(pending->accepted);
}

}  // namespace velmora
