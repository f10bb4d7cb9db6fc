#include "chat/ChatEvents.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatManager.h"
#include "model/UserSession.h"
#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/HintText.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/OnceRead.h"

namespace velmora {
namespace {

constexpr char TOLD[] = "told_unsent";
// If a failed card is sent again, it keeps its old id for this time after the last attempt, and then gets a new one.
// The id is the time when the card was first sent, and the servers refuse a message that is too old.
constexpr qint64 SAME_CARD_MS = 12 * 3'600'000;

}  // namespace

QString ChatManager::newMsgId() {
  // The id is the current time, but always higher than the last id: the device's clock may have been set back.
  lastId_ = MsglogProxy::getInstance().freeId(std::max(lastId_ + 1, Clock::instance().now()));
  return QString::number(lastId_);
}

// Returns a new id for a message. But a card that has recently failed keeps its id when it is sent again: it may have
// arrived after all, and the customer must get it only once.
QString ChatManager::idFor(const QString& body, const Friend& contact) {
  if (!body.contains("<bell")) return newMsgId();
  for (const MsglogRow& row : userTable().rows<MsglogRow>(
           "WHERE uid = ? AND isrecrived = 1 AND reserve2 = ? AND time_msg > ? AND content = ? ORDER BY id DESC",
           contact.uid, int(Unsent::MESSAGE), Clock::instance().now() - SAME_CARD_MS, body)) {
    if (unsentOf(row) == Unsent::MESSAGE) return row.msgid;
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
  request.timeOut = Outbox::PATIENCE_MS;
  return request;
}

// --- Texts, cards and pictures

bool ChatManager::sendMessage(const QString& body, const Contact& contact) {
  return sendMessage(body, contact, nullptr);
}

bool ChatManager::sendMessage(const QString& body, const Contact& contact,
                              const std::shared_ptr<ImageUploadData>& picture, Outbox::Settled settled,
                              const MessageRoad& road, const QString& keptId) {
  if (!contact || body.isEmpty()) {
    DLogger::log("sendMessage参数错误");
    return false;
  }
  const QString id = keptId.isEmpty() ? idFor(body, *contact) : keptId;
  // Store the message before it is sent, and do not send it if that fails. A text that keepWords() has stored already
  // (it has a `keptId`) is stored again, which moves it to the end of the conversation. It is sent even if that fails.
  if (!keepUnsent(contact, id, body) && keptId.isEmpty()) return false;
  const auto ended = [=, this](bool accepted) {
    if (accepted) mark(id, picture ? Unsent::PICTURE : Unsent::NOTHING);
    if (accepted && picture)
      upload(*picture, contact, id);
    else
      sendEnded(contact, id, accepted ? Unsent::NOTHING : Unsent::MESSAGE);
    if (settled) settled(accepted);
  };
  outbox().add(requestFor(id, body, *contact), ended, road);
  return true;
}

QString ChatManager::keepWords(const Contact& contact, const QString& text) {
  const QString id = newMsgId();
  return keepUnsent(contact, id, MsgXMLAnalysis::createMsgXml(text, ownName())) ? id : QString();
}

bool ChatManager::keepUnsent(const Contact& contact, const QString& id, const QString& body) {
  if (!saveNewMsg(contact, {contact->uid, id, body, true, Clock::instance().now(), Unsent::MESSAGE}, {})) return false;
  sendStarted(id);
  return true;
}

bool ChatManager::takeBack(const Contact& contact, const QString& msgid) {
  if (!sending_.remove(msgid)) return false;
  outbox().drop(msgid);
  mark(msgid, std::nullopt);
  broadcast(ChatEvent::TAKEN_OUT, contact->uid, msgid);
  Talk talk{contact, history(*contact)};
  std::erase_if(talk.records, [this](const ChatMsgData& one) { return itemOf(one)->isNote(); });
  contact->recentChatMessage = previewAfter(talk);
  ContactsProxy::getInstance().updatePreview(contact->uid, contact->recentChatMessage);
  tellLists(*contact);
  return true;
}

std::vector<ChatMsgData> ChatManager::history(const Friend& contact) const {
  std::vector<ChatMsgData> messages = sqlManager->msglog_getByUid(contact.uid);
  std::erase_if(messages,
                [this](const ChatMsgData& one) { return one.isOutgoing && !marks_.value(one.msgid, Unsent::NOTHING); });
  return messages;
}

void ChatManager::upload(const ImageUploadData& picture, const Contact& contact, const QString& msgid) {
  // Mark the message once more as being sent. If the message seemed to have failed at first, sendEnded() has removed
  // the mark.
  sendStarted(msgid);
  if (!imgUpload) imgUpload = std::make_unique<ImgUpload>();
  imgUpload->startImageUpload(picture, [=, this](int code, const ImageUploadData&) {
    if (code != ImgUpload::SENT) return sendEnded(contact, msgid, Unsent::PICTURE);
    mark(msgid, Unsent::NOTHING);
    sendEnded(contact, msgid, Unsent::NOTHING);
  });
}

void ChatManager::mark(const QString& msgid, std::optional<Unsent> unsent) {
  marks_[msgid] = unsent;
  saveWaiting();
}

void ChatManager::saveWaiting() {
  marks_.removeIf([log = &MsglogProxy::getInstance()](const auto& one) {
    return one.value() ? log->setUnsent(one.key(), *one.value()) : log->remove(one.key());
  });
  if (!marks_.empty()) saveAgain_.start(SAVE_AGAIN_MS, [this] { saveWaiting(); });
}

Unsent ChatManager::unsentOf(const ChatMsgData& record) const {
  if (!record.isOutgoing || isSending(record.msgid)) return Unsent::NOTHING;
  return marks_.value(record.msgid, record.unsent).value_or(Unsent::NOTHING);
}

void ChatManager::sendEnded(const Contact& contact, const QString& msgid, Unsent unsent) {
  sending_.remove(msgid);
  broadcast(ChatEvent::SEND_ENDED, contact->uid, msgid, unsent);
  if (unsent == Unsent::NOTHING) return;
  if (!contact->isUse) tellOfFailure(*contact);
  noteTold(userTable().number("SELECT time_msg FROM msglog WHERE msgid = ? AND isrecrived = 1", msgid).value_or(0));
}

// Called at the login. Tells the merchant which contacts have not received a message, because the app ended or the
// merchant logged out too early. Leaves out the failures that the merchant knows already (`told_`).
void ChatManager::tellOfThoseLeft() {
  constexpr qsizetype MOST = 100;
  told_ = CustomKeyValueProxy::getInstance().select(TOLD).split(' ');
  const QString last = told_.takeFirst();
  QStringList people;
  if (!last.isEmpty())
    for (const MsglogRow& row : userTable().rows<MsglogRow>(
             "WHERE id > ? AND isrecrived = 1 AND (reserve2 IS NOT NULL OR content LIKE ?)", last.toLongLong(),
             QString("%<voice % status=\"%1\"%").arg(int(MsgVoiceData::SENDING)))) {
      if (told_.contains(QString::number(row.time))) continue;
      told_ += QString::number(row.time);
      if (!people.contains(row.uid)) people += row.uid;
    }
  for (const QString& uid : people)
    if (const Contact contact = userInfoManager->getFriend(uid)) tellOfFailure(*contact);
  told_ = told_.last(std::min(told_.size(), MOST));
  told_.prepend(QString::number(userTable().number("SELECT max(id) FROM msglog").value_or(0)));
  saveTold();
}

void ChatManager::noteTold(qint64 time) {
  told_ += QString::number(time);
  saveTold();
}

void ChatManager::saveTold() {
  onceRead(UserSession::instance().bound(
      bound([this] { CustomKeyValueProxy::getInstance().insert(TOLD, told_.join(' ')); })));
}

void ChatManager::tellOfFailure(const Friend& contact) {
  showPassingHint(QString("发给%1的消息没有发送成功").arg(nameForHint(contact.showName)), false);
}

// --- Voice messages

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

void ChatManager::sendVoice(const QString& mid, const Contact& contact, Outbox::Settled done, const MessageRoad& road) {
  for (const MsglogRow& row : contact ? sqlManager->msglog_getByMid(mid) : std::vector<MsglogRow>()) {
    pugi::xml_document document;
    if (row.uid != contact->uid || !row.isOutgoing || !MsgXMLAnalysis::parse(row.content, document)) continue;
    const pugi::xml_node voice = document.document_element().child("voice");
    if (!voice) continue;
    // Each attempt has the same id, so that the customer gets the message only once.
    const QString body = MsgXMLAnalysis::createVoiceMsgXml(QString::fromUtf8(voice.attribute("s").value()), ownName(),
                                                           qint64(voice.attribute("t").as_double()));
    outbox().add(requestFor(mid, body, *contact), std::move(done), road);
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
