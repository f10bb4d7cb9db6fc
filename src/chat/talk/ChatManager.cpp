#include "chat/talk/ChatManager.h"

#include "chat/ChatEvents.h"
#include "chat/Reports.h"
#include "chat/hub/MessagePreview.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "events/ChatEvent.h"
#include "events/ChatListEvent.h"
#include "events/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/msg/IMsg.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "model/WorkBenchData.h"
#include "runtime/DLogger.h"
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
    unsaved_.clear();
    places_.clear();
    msgIdDict.clear();
    asked_.clear();
    lastId_ = 0;
  });
}

// --- The line

void ChatManager::addMsgListener() {
  if (!inbox_) {
    inbox_ = std::make_unique<Inbox>(userInfo->selfUid, [this](const auto&... batch) { return keep(batch...); });
    inbox_->onBehind = [this](bool behind) { behind ? order_.fallBehind() : order_.catchUp(); };
    order_.load();
  }
  IMSocket::msg().addListener(IMsg::CM_NOTIFY, {this, &ChatManager::notifyHandler});
  asked_.clear();
  getOfflineMsg();
}

void ChatManager::getOfflineMsg() {
  // During a login the request would get lost, or its page be held back and yet count as received.
  if (inbox_ && !userInfo->isOffline()) inbox_->fetch();
}

void ChatManager::reconnecting(const std::shared_ptr<UserLoginPanelData>&, std::optional<bool>) {
  if (!inbox_) return;
  inbox_->lineDown();
  // What comes as soon as he is online comes before the next fetch.
  order_.fallBehind();
}

void ChatManager::loggedIn(const std::shared_ptr<UserLoginPanelData>&, bool) {
  if (outbox_) outbox_->lineUp();
}

void ChatManager::noticeNotStored() {
  if (inbox_) inbox_->stall();
}

// --- Messages that come

void ChatManager::takeIn(const MsgSendNotify& message, bool isLive) {
  if (inbox_) inbox_->takeUnacknowledged(message, isLive);
}

// Lists, counts and the notification hear once of each conversation, and only of what is on the disk.
bool ChatManager::keep(const Inbox::Messages& messages, bool areLive) {
  saveWaiting();
  News news;
  LogOrder::Move move;
  const bool stored = userTable().together([&] {
    news = {};
    const qint64 last = LogOrder::lastRow();
    for (const MsgSendNotify& notify : messages) store(notify, news);
    const QString now = QString::number(Clock::instance().now());
    for (Talk& talk : news.talks) {
      talk.preview = previewAfter(talk);
      talk.time = now;
    }
    if (!areLive && !news.entries.empty()) {
      move = order_.makeWay(news.entries.front(), last);
      keepBehind(move.rows, news);
    }
    for (const Talk& talk : news.talks)
      sqlManager->contacts_insert(*talk.contact, talk.time, talk.preview, talk.contact->msgNum + unreadOf(talk));
  });
  if (!stored) return false;
  areLive ? order_.cameLive(news.entries) : order_.moved(move);
  for (const MsgSendNotify& notify : news.selected) disposeUserRecommend(notify);
  for (const Talk& talk : news.talks) {
    talk.contact->reserve1 = talk.time;
    showMessage(talk);
  }
  return true;
}

// Whoever wrote later stays above those whose earlier messages come only now.
void ChatManager::keepBehind(const Rows& later, News& news) const {
  std::vector<Talk>& talks = news.talks;
  qsizetype above = 0;  // so many, at the end
  for (const MsglogRow& row : later) {
    const auto isHis = [&row](const Friend& one) { return one.uid == row.uid; };
    auto his = std::ranges::find_if(talks, [&](const Talk& talk) { return isHis(*talk.contact); });
    if (his == talks.end()) {
      const Contact contact = userInfo->RecentContactsListData->find(isHis);
      if (!contact) continue;  // the merchant took him off the list
      talks.push_back({contact, {}});
      his = talks.end() - 1;
    }
    if (talks.end() - his > above) {
      ++above;
      his->laterId = row.msgid;
      his->preview = his->contact->recentChatMessage;
      his->time = his->contact->reserve1.value();
    }
    std::rotate(his, his + 1, talks.end());
  }
  if (above == 0) return;
  const auto first = talks.end() - above;
  qint64 time = Clock::instance().now();
  for (auto talk = first; talk != talks.end(); ++talk)
    if (const qint64 his = talk->time.toLongLong(); his > 0) time = std::min(time, his);
  for (auto talk = talks.begin(); talk != first; ++talk) talk->time = QString::number(time - 1);
}

void ChatManager::store(const MsgSendNotify& notify, News& news) {
  if (const auto text = checkUserRecommend(notify.msgData)) return storeUserRecommend(notify, *text, news);
  if (isStored(notify)) return;
  auto& talks = news.talks;
  const auto his = std::ranges::find(talks, notify.fromUid, [](const Talk& talk) { return talk.contact->uid; });
  if (his == talks.end())
    talks.push_back({senderOf(notify), {}});
  else
    std::rotate(his, his + 1, talks.end());
  talks.back().records.push_back({notify.fromUid, notify.msgId, notify.msgData, false, timeOf(notify)});
  sqlManager->msglog_insert(talks.back().records.back());
  news.entries.push_back({LogOrder::lastRow(), timeOf(notify), notify.msgId.toULongLong()});
}

// The server gives a page again when its receipt was lost.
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
    item->laterId = talk.laterId;
    broadcast(ChatEvent::SHOW_MESSAGE, contact, item, record.msgid);
  }
  count(talk);
  userInfoManager->showAsMostRecent(contact);
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE,
            NewMessageNotice{RecentMessageType::RECENT_MESSAGE_CHATMESSAGE, contact->uid});
  WorkBenchData::getInstance().showChatPartner(contact);
}

// Somebody new is known by his uid until his name has come.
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
  if (contact->showName.value().isEmpty()) contact->showName = uid;
  return contact;
}

void ChatManager::nameArrived(const QString& uid) {
  const Contact contact = userInfoManager->getFriend(uid);
  if (!contact) return;
  // A stranger's record is not kept for long.
  ContactsProxy::getInstance().rename(uid, contact->account(), contact->nickName());
  using namespace RecentMessageType;
  if (!UserRecommendProxy::getInstance().check_UserRecommendByUid(uid).empty()) {
    UserRecommendProxy::getInstance().update_UserRecommendByUid(uid, "showname", contact->showName.value());
    broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RECENT_MESSAGE_YONGHUTUIJIAN, {}});
  }
  if (!contact->recentChatMessage.isEmpty())
    broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RECENT_MESSAGE_CHATMESSAGE, uid});
}

// --- Customers that the site selected: they come as chat messages, but are none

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
  // The merchant may have deleted the row meanwhile.
  if (!isNoId(notify.msgId) && (msgIdDict.contains(keyOf(notify)) || table.has_received(notify.fromUid, notify.msgId)))
    return;
  UserRecommendRow row;
  row.fromuid = notify.fromUid;
  row.time = Clock::instance().now();
  row.message = text;
  row.showname = senderOf(notify)->showName;
  row.reserve1 = notify.msgId;
  table.insert_UserRecommend(row);
  news.selected.push_back(notify);
}

void ChatManager::disposeUserRecommend(const MsgSendNotify& notify) {
  msgIdDict.insert(keyOf(notify));
  ReportLog::startReport(userInfo->selfUid, ReportLogData::RECEIVE_YONGHUTUIJIAN);
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN, {}});
  notificationManager->showNotification("有1条新的精选客户", NotificationExtentionManager::SELECTED_CUSTOMER);
  WorkBenchData::getInstance().showChatPartner(senderOf(notify));
}

// --- Every message of a conversation

std::shared_ptr<MsgItem> ChatManager::saveNewMsg(const Contact& contact, const ChatMsgData& record, Saving how) {
  saveWaiting();
  Talk talk{contact, {record}};
  talk.preview = how.noRecent ? contact->recentChatMessage : previewAfter(talk);
  LogOrder::Place place;
  const bool stored = userTable().together([&] {
    sqlManager->msglog_insert(record);
    if (how.byTime) place = LogOrder::sortIn(record.uid);
    if (!how.noRecent)
      sqlManager->contacts_insert(*contact, QString::number(record.time), talk.preview,
                                  contact->msgNum + unreadOf(talk));
  });
  if (!stored) return nullptr;
  order_.sorted(place);
  talk.laterId = place.laterId;
  return showNewMsg(talk, how);
}

std::shared_ptr<MsgItem> ChatManager::showNewMsg(const Talk& talk, Saving how) {
  const Contact& contact = talk.contact;
  const auto item = itemOf(talk.records.back());
  item->laterId = talk.laterId;
  item->isUnderWay = talk.records.back().unsent != Unsent::NOTHING;
  contact->recentChatMessage = talk.preview;
  if (contact->isUse) broadcast(ChatEvent::SHOW_MESSAGE, contact, item, item->msgid);
  count(talk);
  if (!how.noRecent) {
    contact->reserve1 = QString::number(item->time);
    userInfoManager->showAsMostRecent(contact);
  }
  return item;
}

std::shared_ptr<MsgItem> ChatManager::itemOf(const ChatMsgData& record) const {
  const auto item = MsgXMLAnalysis::getMsgItem(record, userInfo->selfUid, record.isOutgoing);
  if (item->msgVoiceData) item->msgVoiceData->voiceMid = record.msgid;
  return item;
}

// That of the newest message that has one.
QString ChatManager::previewAfter(const Talk& talk) const {
  for (auto record = talk.records.rbegin(); record != talk.records.rend(); ++record)
    if (QString preview = MessagePreview::kept(*itemOf(*record), record->content); !preview.isNull()) return preview;
  return talk.contact->recentChatMessage;
}

bool ChatManager::isSeen(const Friend& contact) {
  return contact.isUse && ViewNavigator::instance().appIsActivate;
}

int ChatManager::unreadOf(const Talk& talk) {
  if (talk.records.empty() || isSeen(*talk.contact) || talk.records.back().isOutgoing) return 0;
  return int(talk.records.size());
}

void ChatManager::count(const Talk& talk) {
  const Contact& contact = talk.contact;
  if (isSeen(*contact)) notificationManager->clearAllNotification(NotificationExtentionManager::CHAT_MESSAGE);
  const int count = unreadOf(talk);
  if (count == 0) return;
  // The three rise and fall together.
  raise(UnReadNews::getInstance().msgNewsNum, count);
  raise(contact->msgNum, count);
  if (const auto group = userInfo->teamData.value(userInfo->teamMap.value(contact->tid, -1)))
    raise(group->msgNum, count);
  for (auto record = talk.records.rbegin(); record != talk.records.rend(); ++record)
    if (sendNotification(contact, *itemOf(*record))) return;
  DLogger::log("未知通知");
}

// False when the message has nothing to tell.
bool ChatManager::sendNotification(const Contact& contact, const MsgItem& item) {
  const QString text = MessagePreview::words(item);
  if (text.isNull()) return false;
  notificationManager->showNotification(contact->showName.value() + "：" + text,
                                        NotificationExtentionManager::CHAT_MESSAGE, contact->uid);
  return true;
}

// --- Typing and read notices

void ChatManager::notifyHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<MsgSendCmNotify>();
  if (!notice) return DLogger::log("notifyHandler myMsgSendCmNotify null");
  if (!isAddressedTo(userInfo->selfUid, notice->toUid)) return;
  if (notice->type == MsgCmTypes::MSG_CM_TYPE_INPUT_STATE) broadcast(ChatEvent::FRIEND_INPUT_STATE, notice->fromUid);
  if (notice->type == MsgCmTypes::MSG_CM_TYPE_READ)
    broadcast(ChatEvent::YIDU_MESSAGE, notice->cmData.toString(), notice->fromUid);
}

}  // namespace velmora
