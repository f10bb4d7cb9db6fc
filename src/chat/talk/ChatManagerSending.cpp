#include "chat/ChatEvents.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatManager.h"
#include "events/ChatEvent.h"
#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/ContactsProxy.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr qint64 SAME_CARD_MS = 12 * 3'600'000;  // the servers take no older message

}  // namespace

QString ChatManager::newMsgId() {
  // The device's clock may have been set back since the last message.
  lastId_ = MsglogProxy::getInstance().freeId(std::max(lastId_ + 1, Clock::instance().now()));
  return QString::number(lastId_);
}

// A card that failed and is sent again is the same message: it may have got through after all, and he gets it once.
QString ChatManager::idFor(const QString& body, const Friend& contact) {
  if (!body.contains("<bell")) return newMsgId();
  for (const MsglogRow& row : userTable().rows<MsglogRow>(
           "WHERE uid = ? AND isrecrived = 1 AND reserve2 = ? AND time_msg > ? AND content = ? ORDER BY id DESC",
           contact.uid, int(Unsent::MESSAGE), Clock::instance().now() - SAME_CARD_MS, body)) {
    if (unsentOf({row.uid, row.msgid, {}, true, row.time_msg, row.reserve2}) != Unsent::MESSAGE) continue;
    if (!MsglogProxy::getInstance().remove(row.msgid)) break;
    broadcast(ChatEvent::SENT_AGAIN, contact.uid, row.msgid);
    return row.msgid;
  }
  return newMsgId();
}

Outbox& ChatManager::outbox() {
  if (!outbox_) outbox_ = std::make_unique<Outbox>(userInfo);
  return *outbox_;
}

MsgSendReq ChatManager::requestFor(const QString& id, const QString& body, const Friend& contact) const {
  MsgSendReq request;
  request.msgId = id;
  request.msgData = body;
  request.fromUid = userInfo->selfUid;
  request.toUid = contact.uid;
  request.time = QString::number(Clock::instance().now() / 1000);
  request.isTmpMsg = contact.validated != FriendVerificationType::VALIDAT;
  return request;
}

// --- Texts, cards and pictures

bool ChatManager::sendMessage(const QString& body, const Contact& contact) {
  return sendMessage(body, contact, nullptr);
}

bool ChatManager::sendMessage(const QString& body, const Contact& contact,
                              const std::shared_ptr<ImageUploadData>& picture, Outbox::Settled settled) {
  if (!contact || body.isEmpty()) {
    DLogger::log("sendMessage参数错误");
    return false;
  }
  const QString id = idFor(body, *contact);
  if (!saveNewMsg(contact, {contact->uid, id, body, true, Clock::instance().now(), Unsent::MESSAGE}, {})) return false;
  MsgSendReq request = requestFor(id, body, *contact);
  request.retryCount = 3;
  request.timeOut = 30000;
  sendStarted(id);
  outbox().add(request, [=, this](bool accepted) {
    if (accepted) mark(id, picture ? Unsent::PICTURE : Unsent::NOTHING);
    accepted&& picture ? upload(*picture, contact, id)
                       : sendEnded(contact, id, accepted ? Unsent::NOTHING : Unsent::MESSAGE);
    if (settled) settled(accepted);
  });
  return true;
}

std::shared_ptr<MsgItem> ChatManager::keepDelivered(const QString& msgid, const QString& body, const Contact& contact,
                                                    const std::shared_ptr<ImageUploadData>& picture) {
  const Unsent unsent = picture ? Unsent::PICTURE : Unsent::NOTHING;
  Talk talk{contact, {{contact->uid, msgid, body, true, Clock::instance().now(), unsent}}};
  auto item = fillPlace(msgid, contact);
  if (!item) item = saveNewMsg(contact, talk.records.back(), {});
  if (!item) {
    talk.preview = previewAfter(talk);
    unsaved_.push_back(talk);
    saveWaiting();
    item = showNewMsg(talk, {});
  }
  if (picture)
    upload(*picture, contact, msgid);
  else if (!item->msgVoiceData)
    sendEnded(contact, msgid, Unsent::NOTHING);
  return item;
}

// Null when the log holds no place for it. What came since stays below it, and above him in the list.
std::shared_ptr<MsgItem> ChatManager::fillPlace(const QString& msgid, const Contact& contact) {
  places_.remove(msgid);
  const auto rows = userTable().rows<MsglogRow>(
      "WHERE uid = ? AND id >= (SELECT id FROM msglog WHERE msgid = ? AND isrecrived = 1) ORDER BY id", contact->uid,
      msgid);
  if (rows.empty()) return nullptr;
  const MsglogRow& own = rows.front();
  const Unsent unsent = own.reserve2 == Unsent::PICTURE ? Unsent::PICTURE : Unsent::NOTHING;
  mark(msgid, unsent);
  Talk talk{contact, {{contact->uid, msgid, own.content, true, own.time_msg, unsent}}, contact->recentChatMessage};
  const auto later =
      std::find_if(rows.begin() + 1, rows.end(), [this](const MsglogRow& row) { return !places_.contains(row.msgid); });
  if (later != rows.end()) {
    const auto item = itemOf(talk.records.back());
    item->laterId = later->msgid;
    if (contact->isUse) broadcast(ChatEvent::SHOW_MESSAGE, contact, item, msgid);
    return item;
  }
  talk.preview = previewAfter(talk);
  sqlManager->contacts_insert(*contact, QString::number(own.time_msg), talk.preview, contact->msgNum);
  return showNewMsg(talk, {});
}

std::vector<ChatMsgData> ChatManager::history(const Friend& contact) const {
  std::vector<ChatMsgData> messages = sqlManager->msglog_getByUid(contact.uid);
  std::erase_if(messages, [this](const ChatMsgData& one) { return one.isOutgoing && places_.contains(one.msgid); });
  for (const Talk& talk : unsaved_)
    if (talk.contact->uid == contact.uid) messages.push_back(talk.records.back());
  return messages;
}

QString ChatManager::holdPlace(const Contact& contact, const QString& text) {
  const QString id = newMsgId();
  holdPlace({contact->uid, id, MsgXMLAnalysis::createMsgXml(text, ownName()), true, Clock::instance().now(),
             Unsent::MESSAGE});
  return id;
}

void ChatManager::holdPlace(const ChatMsgData& message) {
  places_.insert(message.msgid, false);
  if (MsglogProxy::getInstance().check_msglog_from_mid(message.msgid).empty()) sqlManager->msglog_insert(message);
}

void ChatManager::releasePlace(const QString& id) {
  places_[id] = true;
  saveWaiting();
}

void ChatManager::upload(const ImageUploadData& picture, const Contact& contact, const QString& msgid) {
  sendStarted(msgid);  // anew, if it had been given up
  if (!imgUpload) imgUpload = std::make_unique<ImgUpload>();
  imgUpload->startImageUpload(picture, [=, this](int code, const ImageUploadData&) {
    if (code != ImgUpload::SENT) return sendEnded(contact, msgid, Unsent::PICTURE);
    mark(msgid, Unsent::NOTHING);
    sendEnded(contact, msgid, Unsent::NOTHING);
  });
}

void ChatManager::mark(const QString& msgid, Unsent unsent) {
  marks_[msgid] = unsent;
  saveWaiting();
}

// Before any other row too, so that a conversation keeps its order. A mark needs its row.
void ChatManager::saveWaiting() {
  std::erase_if(unsaved_, [this](const Talk& talk) {
    return userTable().together([&] {
      sqlManager->msglog_insert(talk.records.back());
      ContactsProxy::getInstance().updatePreview(talk.contact->uid, talk.preview);
    });
  });
  if (unsaved_.empty())
    marks_.removeIf([](const auto& one) { return MsglogProxy::getInstance().setUnsent(one.key(), one.value()); });
  places_.removeIf([](const auto& one) { return one.value() && MsglogProxy::getInstance().remove(one.key()); });
  if (!unsaved_.empty() || !marks_.empty() || places_.values().contains(true))
    saveAgain_.start(SAVE_AGAIN_MS, [this] { saveWaiting(); });
}

Unsent ChatManager::unsentOf(const ChatMsgData& record) const {
  if (!record.isOutgoing || isSending(record.msgid) || places_.contains(record.msgid)) return Unsent::NOTHING;
  return marks_.value(record.msgid, record.unsent);
}

void ChatManager::sendEnded(const Contact& contact, const QString& msgid, Unsent unsent) {
  sending_.remove(msgid);
  broadcast(ChatEvent::SEND_ENDED, contact->uid, msgid, unsent);
  if (unsent != Unsent::NOTHING && !contact->isUse) tellOfFailure(*contact);
}

void ChatManager::tellOfFailure(const Friend& contact) {
  tellEnd(QString("发给%1的消息没有发送成功").arg(contact.showName.value()), false);
}

// --- Voices

std::shared_ptr<MsgVoiceData> ChatManager::saveVoiceCookie(const QString& md5, const Contact& contact,
                                                           qint64 durationMs) {
  if (!contact || md5.isEmpty()) {
    DLogger::log("saveVoiceCookie null");
    return nullptr;
  }
  const QString id = newMsgId();
  const QString body = MsgXMLAnalysis::createVoiceMsgXml(md5, ownName(), durationMs, MsgVoiceData::SENDING);
  const auto item = saveNewMsg(contact, {contact->uid, id, body, true, Clock::instance().now()}, {});
  return item ? item->msgVoiceData : nullptr;
}

void ChatManager::sendVoice(const QString& mid, const Contact& contact, Outbox::Settled done) {
  for (const MsglogRow& row : contact ? sqlManager->msglog_getByMid(mid) : std::vector<MsglogRow>()) {
    pugi::xml_document document;
    if (row.uid != contact->uid || !row.isrecrived || !MsgXMLAnalysis::parse(row.content, document)) continue;
    const pugi::xml_node voice = document.document_element().child("voice");
    if (!voice) continue;
    // Each try bears the same id, so that he gets it once.
    const QString body = MsgXMLAnalysis::createVoiceMsgXml(QString::fromUtf8(voice.attribute("s").value()), ownName(),
                                                           qint64(voice.attribute("t").as_double()));
    outbox().add(requestFor(mid, body, *contact), std::move(done));
    return userInfoManager->addRecentContacts(contact);
  }
  DLogger::log("sendVoice error");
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

}  // namespace velmora
