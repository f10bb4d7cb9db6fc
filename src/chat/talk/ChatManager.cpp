#include "chat/talk/ChatManager.h"

#include "chat/ChatEvents.h"
#include "chat/Reports.h"
#include "chat/hub/MessagePreview.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/ChatView.h"
#include "contacts/KeptMessage.h"
#include "events/ChatListEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/msg/IMsg.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "model/WorkBenchData.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ReportLog.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

QString keyOf(const MsgSendNotify& notify) {
  return notify.fromUid + '/' + notify.msgId;
}

qint64 timeOf(const MsgSendNotify& notify) {
  return TimeShift::fromSeconds(notify.time).value_or(Clock::instance().now());
}

void raise(QProperty<int>& counter, int count) {
  counter = counter + count;
}

}  // namespace

void ChatManager::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    inbox_.reset();
    outbox_.reset();
    imgUpload.reset();
    sending_.clear();
    marks_.clear();
    msgIdDict.clear();
    asked_.clear();
    lastId_ = 0;
  });
}

// --- Connection to the IM server

void ChatManager::addMsgListener() {
  if (!inbox_) {
    inbox_ = std::make_unique<Inbox>(userInfo->selfUid, [this](const auto&... batch) { return keep(batch...); });
    inbox_->onBehind = [this](bool behind) { order_.setBehind(behind); };
    order_.load();
    tellOfThoseLeft();
  }
  IMSocket::msg().addListener(IMsg::CM_NOTIFY, {this, &ChatManager::notifyHandler});
  asked_.clear();
  getOfflineMsg();
}

void ChatManager::getOfflineMsg() {
  // Do not fetch messages during a login: until its end, they would only be held in memory. If the app ended before,
  // they would be lost, since the server deletes fetched messages.
  if (inbox_ && !userInfo->isOffline()) inbox_->fetch();
}

void ChatManager::reconnecting(const std::shared_ptr<UserLoginPanelData>&, std::optional<bool>) {
  if (!inbox_) return;
  inbox_->lineDown();
  // Mark the beginning of the new connection here, not at the next fetch: live messages can arrive before that fetch.
  order_.startLine();
  order_.setBehind(true);
}

void ChatManager::loggedIn(const std::shared_ptr<UserLoginPanelData>&, bool) {
  if (outbox_) outbox_->lineUp();
}

void ChatManager::noticeNotStored() {
  if (inbox_) inbox_->stall();
}

// --- Received messages

void ChatManager::takeIn(const MsgSendNotify& message, bool isLive) {
  if (inbox_) inbox_->takeUnacknowledged(message, isLive);
}

// Stores the messages, and then shows and counts them. The lists and the notification are updated once for each
// conversation, not for each message. Returns false if the messages cannot be stored: then nothing is shown.
bool ChatManager::keep(const Inbox::Messages& messages, bool areLive) {
  saveWaiting();
  News news;
  const bool stored = userTable().together([&] {
    news = {};
    for (const MsgSendNotify& notify : messages) store(notify, areLive, news);
    for (Talk& talk : news.talks) {
      talk.preview = previewAfter(talk);
      // The message list sorts the contacts by this time. A message that had to wait on the server may be older than
      // live messages that arrived before it. So it counts as older than all live messages since behindSince(), and
      // does not move its sender above the senders of those.
      talk.time =
          QString::number(areLive ? Clock::instance().now()
                                  : std::max(talk.contact->reserve1.value().toLongLong(), order_.behindSince() - 1));
      sqlManager->contacts_insert(*talk.contact, talk.time, talk.preview, talk.contact->msgNum + talk.unread);
    }
  });
  if (!stored) return false;
  for (const MsgSendNotify& notify : news.selected) disposeUserRecommend(notify);
  for (const Talk& talk : news.talks) {
    talk.contact->reserve1 = talk.time;
    showMessage(talk);
  }
  return true;
}

void ChatManager::store(const MsgSendNotify& notify, bool isLive, News& news) {
  if (const auto text = checkUserRecommend(notify.msgData)) return storeUserRecommend(notify, *text, news);
  if (isStored(notify)) return;
  auto& talks = news.talks;
  const auto his = std::ranges::find(talks, notify.fromUid, [](const Talk& talk) { return talk.contact->uid; });
  if (his == talks.end())
    talks.push_back({senderOf(notify), {}});
  else
    std::rotate(his, his + 1, talks.end());
  Talk& talk = talks.back();
  talk.records.push_back({notify.fromUid, notify.msgId, notify.msgData, false, timeOf(notify)});
  sqlManager->msglog_insert(talk.records.back());
  LogOrder::Place place;
  isLive ? order_.markLive() : void(place = order_.sortIn(notify.fromUid, notify.msgId));
  if (!place.laterId.isEmpty()) talk.laterIds[notify.msgId] = place.laterId;
  // A message that arrives late can be inserted above what the merchant has written since. It is easily overlooked
  // there, so count it as unread even if the chat is open.
  if (!isSeen(*talk.contact) || place.isAnswered) ++talk.unread;
}

// Whether the message is in the log already. The server sends a message again if it got no receipt for it.
bool ChatManager::isStored(const MsgSendNotify& notify) {
  MsglogProxy& log = MsglogProxy::getInstance();
  return isNoId(notify.msgId) ? log.has_received(notify.fromUid, notify.msgId, notify.msgData, timeOf(notify))
                              : log.has_received(notify.fromUid, notify.msgId);
}

void ChatManager::showMessage(const Talk& talk) {
  const Contact& contact = talk.contact;
  contact->recentChatMessage = talk.preview;
  for (const ChatMsgData& record : talk.records) {
    if (!contact->isUse) break;
    const auto item = itemOf(record);
    item->laterId = talk.laterIds.value(record.msgid);
    broadcast(ChatEvent::SHOW_MESSAGE, contact, item, record.msgid);
  }
  count(talk);
  userInfoManager->showAsMostRecent(contact);
  tellLists(*contact);
  if (userInfo->RecentContactsListData->value(0) == contact) WorkBenchData::getInstance().showChatPartner(contact);
}

void ChatManager::tellLists(const Friend& contact) {
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE,
            NewMessageNotice{RecentMessageType::RECENT_MESSAGE_CHATMESSAGE, contact.uid});
}

ChatManager::Contact ChatManager::senderOf(const MsgSendNotify& notify) {
  const QString& uid = notify.fromUid;
  Contact contact = userInfoManager->getFriend(uid);
  if (contact && !contact->account().isEmpty()) return contact;
  const auto named = [this, uid] { nameArrived(uid); };
  if (!contact) {
    asked_.insert(uid);
    userEventManager->recvStrangerMsg(notify, [named](const MsgSendNotify&) { named(); });
    contact = userInfoManager->getFriend(uid);
  } else if (!asked_.contains(uid)) {
    asked_.insert(uid);
    userEventManager->userQueryFroUid(contact, named);
  }
  return contact;
}

void ChatManager::nameArrived(const QString& uid) {
  const Contact contact = userInfoManager->getFriend(uid);
  if (!contact) return;
  // Store the name in the table of recent contacts, too, from which the message list is loaded. A stranger may be
  // deleted from the table of all contacts, and the list would then lose the name.
  ContactsProxy::getInstance().rename(uid, contact->account(), contact->nickName());
  using namespace RecentMessageType;
  if (!UserRecommendProxy::getInstance().check_UserRecommendByUid(uid).empty()) {
    UserRecommendProxy::getInstance().update_UserRecommendByUid(uid, "showname", contact->showName.value());
    broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RECENT_MESSAGE_YONGHUTUIJIAN, {}});
  }
  if (!contact->recentChatMessage.isEmpty()) tellLists(*contact);
  if (contact->msgNum > 0)
    notificationManager->correct(contact->showName.value() + "：" + KeptMessage::line(contact->recentChatMessage), uid);
}

// --- Selected customers: the site recommends them to the merchant, in the form of chat messages

std::optional<QString> ChatManager::checkUserRecommend(const QString& body) {
  pugi::xml_document document;
  if (!body.contains("bell") || !MsgXMLAnalysis::parse(body, document)) return {};
  const pugi::xml_node bell =
      document.document_element().find_child_by_attribute("bell", "type", ChatTypeDatas::BELL_TYPE_YHTJ);
  if (!bell) return {};
  return QString::fromUtf8(bell.child("content").attribute("c").value());
}

void ChatManager::storeUserRecommend(const MsgSendNotify& notify, const QString& text, News& news) {
  UserRecommendProxy& table = UserRecommendProxy::getInstance();
  // Ignore a copy of a message that has come before. Also look in msgIdDict, because the merchant may have deleted the
  // first copy from the table.
  if (!isNoId(notify.msgId) && (msgIdDict.contains(keyOf(notify)) || table.has_received(notify.fromUid, notify.msgId)))
    return;
  UserRecommendRow row;
  row.fromuid = notify.fromUid;
  row.time = Clock::instance().now();
  row.message = limits::cut(text, limits::TEXT_LENGTH);
  row.showname = senderOf(notify)->showName;
  row.msgid = notify.msgId;
  table.insert_UserRecommend(row);
  news.selected.push_back(notify);
}

void ChatManager::disposeUserRecommend(const MsgSendNotify& notify) {
  msgIdDict.insert(keyOf(notify));
  ReportLog::report(ReportLogData::RECEIVE_YONGHUTUIJIAN);
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN, {}});
  notificationManager->showNotification("有1条新的精选客户", NotificationExtentionManager::SELECTED_CUSTOMER);
  WorkBenchData::getInstance().showChatPartner(senderOf(notify));
}

// --- Storing, showing and counting messages

std::shared_ptr<MsgItem> ChatManager::saveNewMsg(const Contact& contact, const ChatMsgData& record, Saving how) {
  saveWaiting();
  Talk talk{contact, {record}};
  talk.preview = how.noRecent ? contact->recentChatMessage : previewAfter(talk);
  talk.unread = !record.isOutgoing && !isSeen(*contact);
  const bool stored = userTable().together([&] {
    // If the message is sent again, delete its earlier row: the new row is at the end of the conversation.
    if (record.isOutgoing) MsglogProxy::getInstance().remove(record.msgid);
    sqlManager->msglog_insert(record);
    if (how.byTime) talk.laterIds[record.msgid] = LogOrder::sortInNote(record.uid).laterId;
    if (!how.noRecent)
      sqlManager->contacts_insert(*contact, QString::number(record.time), talk.preview, contact->msgNum + talk.unread);
  });
  if (!stored) return nullptr;
  if (record.isOutgoing) broadcast(ChatEvent::TAKEN_OUT, contact->uid, record.msgid);
  return showNewMsg(talk, how);
}

std::shared_ptr<MsgItem> ChatManager::showNewMsg(const Talk& talk, Saving how) {
  const Contact& contact = talk.contact;
  const auto item = itemOf(talk.records.back());
  item->laterId = talk.laterIds.value(item->msgid);
  item->isUnderWay = talk.records.back().unsent != Unsent::NOTHING;
  contact->recentChatMessage = talk.preview;
  if (contact->isUse) broadcast(ChatEvent::SHOW_MESSAGE, contact, item, item->msgid);
  count(talk);
  if (!how.noRecent) {
    contact->reserve1 = QString::number(item->time);
    userInfoManager->showAsMostRecent(contact);
    tellLists(*contact);
  }
  return item;
}

std::shared_ptr<MsgItem> ChatManager::itemOf(const ChatMsgData& record) const {
  const auto item = MsgXMLAnalysis::getMsgItem(record, userInfo->selfUid, record.isOutgoing);
  if (item->msgVoiceData) item->msgVoiceData->voiceMid = record.msgid;
  return item;
}

// Returns the text that the message list shows for the contact, made from the newest message in `talk` that has one.
// Late messages that were inserted above others do not count. If no message is left, the contact's text does not
// change.
QString ChatManager::previewAfter(const Talk& talk) const {
  for (auto record = talk.records.rbegin(); record != talk.records.rend(); ++record) {
    if (talk.laterIds.contains(record->msgid)) continue;
    if (QString preview = MessagePreview::kept(*itemOf(*record), record->content); !preview.isNull()) return preview;
  }
  return talk.contact->recentChatMessage;
}

// Whether the merchant sees the chat with this contact: it is open, no other screen covers it, and the app is active.
bool ChatManager::isSeen(const Friend& contact) {
  const ViewNavigator& navigator = ViewNavigator::instance();
  const auto window = navigator.getViewByClass<ChatView>();
  return contact.isUse && navigator.appIsActivate && (!window || navigator.isInFront(*window));
}

void ChatManager::count(const Talk& talk) {
  const Contact& contact = talk.contact;
  if (isSeen(*contact)) notificationManager->clearAllNotification(NotificationExtentionManager::CHAT_MESSAGE);
  const int count = talk.unread;
  if (count == 0) return;
  // Raise the counters of the app, the contact and the group together: UserInfoManager::markRead() lowers all three.
  raise(UnReadNews::getInstance().msgNewsNum, count);
  raise(contact->msgNum, count);
  if (const auto group = userInfo->teamData.value(userInfo->teamMap.value(contact->tid, -1)))
    raise(group->msgNum, count);
  for (auto record = talk.records.rbegin(); record != talk.records.rend(); ++record)
    if (sendNotification(contact, *itemOf(*record))) return;
  DLogger::log("未知通知");
}

// Shows a notification. Returns false if there is no text for this message.
bool ChatManager::sendNotification(const Contact& contact, const MsgItem& item) {
  const QString text = MessagePreview::words(item);
  if (text.isNull()) return false;
  notificationManager->showNotification(contact->showName.value() + "：" + text,
                                        NotificationExtentionManager::CHAT_MESSAGE, contact->uid);
  return true;
}

// --- Notices that the partner is typing, or has read a message

void ChatManager::notifyHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<MsgSendCmNotify>();
  if (!notice) return DLogger::log("notifyHandler myMsgSendCmNotify null");
  if (!isAddressedTo(userInfo->selfUid, notice->toUid)) return;
  if (notice->type == MsgCmTypes::MSG_CM_TYPE_INPUT_STATE) broadcast(ChatEvent::FRIEND_INPUT_STATE, notice->fromUid);
  if (notice->type == MsgCmTypes::MSG_CM_TYPE_READ)
    broadcast(ChatEvent::YIDU_MESSAGE, notice->cmData.toString(), notice->fromUid);
}

}  // namespace velmora
