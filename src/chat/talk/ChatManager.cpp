#include "chat/talk/ChatManager.h"

#include "chat/ChatEvents.h"
#include "chat/ChatReports.h"
#include "chat/hub/MessagePreview.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "contacts/Disposers.h"
#include "events/ChatEvent.h"
#include "events/ChatListEvent.h"
#include "events/ReportLogData.h"
#include "imsocket/IMSocket.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/msg/IMsg.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "model/WorkBenchData.h"
#include "platform/PlatformManager.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ReportLog.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

bool isNone(const QString& id) {
  return id.isEmpty() || id == "0";
}

QString keyOf(const MsgSendNotify& notify) {
  return notify.fromUid + '/' + notify.msgId;
}

qint64 timeOf(const MsgSendNotify& notify) {
  return TimeShift::fromSeconds(notify.time).value_or(Clock::instance().now());
}

void raise(QProperty<int>& counter) {
  counter = counter + 1;
}

}  // namespace

void ChatManager::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    msgIdDict.clear();
    msgsQueue.clear();
    arrived_.clear();
    waiting_.clear();
    waitingBefore_ = 0;
    behind_ = fetching_ = false;
    patience_.stop();
    again_.stop();
    asked_.clear();
    undelivered_.clear();
    lastId_ = 0;
  });
}

void ChatManager::addMsgListener() {
  IMsg& service = IMSocket::msg();
  service.addListener(IMsg::MSG_NOTIFY, {this, &ChatManager::recvMessage});
  IMSocket::socket().addListener(SocketManage::SOCKET_READ, {this, &ChatManager::onRead});
  service.addListener(IMsg::CM_NOTIFY, {this, &ChatManager::notifyHandler});
  service.addListener(IMsg::MSG_ACK_NOTIFY, {this, &ChatManager::msgAckHandler});
  if (IMTimer* const timer = PlatformManager::instance().timer())
    timer->add(RESEND_TIME, this, &ChatManager::reSendMessageHandler);
  asked_.clear();
  if (!fetching_) getOfflineMsg();
}

// --- Messages that come

void ChatManager::reconnecting(const std::shared_ptr<UserLoginPanelData>&, std::optional<bool>) {
  behind_ = true;
  fetching_ = false;
  waitingBefore_ = waiting_.size();
}

void ChatManager::getOfflineMsg() {
  behind_ = fetching_ = true;
  MsgGetOffLineDispose::getMsg(UserSession::instance().bound(bound([this, fetch = ++fetch_](int code) {
    if (fetch != fetch_) return;
    fetching_ = false;
    endCatchUp();
    if (code != APIErrorCode::SUCCESS) again_.start(FETCH_AGAIN_MS, [this] { getOfflineMsg(); });
  })));
}

// Some servers name nobody.
bool ChatManager::isMine(const QString& toUid) const {
  return isNone(toUid) || toUid == userInfo->selfUid;
}

void ChatManager::recvMessage(const SocketDataAgent& agent) {
  const auto* const notify = agent.as<MsgSendNotify>();
  if (!notify || !isMine(notify->toUid)) return;
  arrived_.push_back({*notify, agent.type == SocketDataAgent::OFFLINE});
  if (!IMSocket::socket().isReading()) takeArrived();
}

// Messages that came together are stored together: each writing to the disk takes its time.
void ChatManager::takeArrived() {
  if (arrived_.empty()) return;
  std::vector<MsgSendNotify> stored;
  const bool kept = userTable().together([&] {
    for (const Arrived& one : std::exchange(arrived_, {})) guarded("chat message", [&] { takeInTurn(one, stored); });
  });
  // The server goes on offering what could not be kept.
  if (!kept) return msgIdDict.clear();
  for (const MsgSendNotify& notify : stored) acknowledge(notify);
}

// What comes live is newer than what still waits on the server. It is held back until the server's store has caught up
// with it, or is empty, or does not answer.
void ChatManager::takeInTurn(const Arrived& one, std::vector<MsgSendNotify>& stored) {
  const auto live = [&](const MsgSendNotify& notify) {
    if (takeIn(notify)) stored.push_back(notify);
  };
  if (!one.fromStore && !behind_) return live(one.notify);
  if (one.fromStore)
    takeIn(one.notify);
  else
    waiting_.push_back(one.notify);
  if (waiting_.empty()) return;
  if (one.fromStore && waiting_.size() > waitingBefore_ && keyOf(waiting_[waitingBefore_]) == keyOf(one.notify)) {
    behind_ = false;
    patience_.stop();
    waitingBefore_ = 0;
    for (const MsgSendNotify& notify : std::exchange(waiting_, {})) live(notify);
  } else if (one.fromStore || !patience_.running()) {
    patience_.start(CATCH_UP_MS, [this] { endCatchUp(); });
  }
}

void ChatManager::endCatchUp() {
  // With the line down nobody waits, and the server may tell more once it is back.
  if (!IMSocket::socket().getConnected()) return;
  takeArrived();
  behind_ = false;
  patience_.stop();
  waitingBefore_ = 0;
  for (const MsgSendNotify& notify : std::exchange(waiting_, {})) arrived_.push_back({notify});
  takeArrived();
}

void ChatManager::acknowledge(const MsgSendNotify& notify) const {
  MsgAckReq request;
  request.ackMsgId = notify.msgId;
  request.fromUid = userInfo->selfUid;
  request.toUid = notify.fromUid;
  request.sourceType = quint32(std::max(0, notify.fromSourceType));
  request.isTmpMsg = notify.isTmpMsg;
  IMSocket::msg().msgAck(request, nullptr);
}

// True when the message is stored, now or since earlier.
bool ChatManager::takeIn(const MsgSendNotify& notify) {
  const QString key = keyOf(notify);
  const bool named = !isNone(notify.msgId);
  if (named && (msgIdDict.contains(key) || MsglogProxy::getInstance().has_received(notify.fromUid, notify.msgId)))
    return true;
  if (const auto text = checkUserRecommend(notify.msgData)) {
    if (!disposeUserRecommend(notify, *text)) return false;
    msgIdDict.insert(key);
    return true;
  }
  showMessage(notify);
  return !named || msgIdDict.contains(key);
}

void ChatManager::showMessage(const MsgSendNotify& notify) {
  const Contact contact = senderOf(notify);
  contact->reserve1 = QString::number(Clock::instance().now());
  saveNewMsg(contact, {notify.fromUid, notify.msgId, notify.msgData, false, timeOf(notify)});
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE,
            NewMessageNotice{RecentMessageType::RECENT_MESSAGE_CHATMESSAGE, contact->uid});
  WorkBenchData::getInstance().chatName = contact->showName.value();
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

bool ChatManager::disposeUserRecommend(const MsgSendNotify& notify, const QString& text) {
  ReportLog::startReport(userInfo->selfUid, ReportLogData::RECEIVE_YONGHUTUIJIAN);
  const Contact contact = senderOf(notify);
  UserRecommendRow row;
  row.fromuid = notify.fromUid;
  row.time = Clock::instance().now();
  row.message = text;
  row.showname = contact->showName;
  if (!UserRecommendProxy::getInstance().insert_UserRecommend(row)) return false;
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RecentMessageType::RECENT_MESSAGE_YONGHUTUIJIAN, {}});
  notificationManager->showNotification("有1条新的精选客户", NotificationExtentionManager::SELECTED_CUSTOMER);
  WorkBenchData::getInstance().chatName = contact->showName.value();
  return true;
}

// --- Every message of a conversation

std::shared_ptr<MsgItem> ChatManager::saveNewMsg(const Contact& contact, const ChatMsgData& record, Saving how) {
  const bool own = record.isReceived;
  const bool stored = sqlManager->msglog_insert(record);
  if (own && !stored) return nullptr;
  if (stored && !own) msgIdDict.insert(record.uid + '/' + record.msgid);

  const auto item = MsgXMLAnalysis::getMsgItem(record, userInfo->selfUid, own);
  if (item->msgVoiceData) {
    item->msgVoiceData->voiceMid = record.msgid;
    if (how.isVoice) item->msgVoiceData->voiceStatus = MsgVoiceData::SENDING;
  }
  if (const QString preview = MessagePreview::kept(*item, record.content); !preview.isNull())
    contact->recentChatMessage = preview;
  countAndShow(contact, item);
  if (!how.noRecent) userInfoManager->addRecentContacts(contact);
  return item;
}

void ChatManager::countAndShow(const Contact& contact, const std::shared_ptr<MsgItem>& item) {
  if (contact->isUse) broadcast(ChatEvent::SHOW_MESSAGE, contact, item, item->msgid);
  const bool seen = contact->isUse && ViewNavigator::instance().appIsActivate;
  if (seen) notificationManager->clearAllNotification(NotificationExtentionManager::CHAT_MESSAGE);
  if (seen || item->isOutgoing) return;
  // The three rise and fall together.
  raise(UnReadNews::getInstance().msgNewsNum);
  raise(contact->msgNum);
  if (const auto group = userInfo->teamData.value(userInfo->teamMap.value(contact->tid, -1))) raise(group->msgNum);
  sendNotification(contact, *item);
}

void ChatManager::sendNotification(const Contact& contact, const MsgItem& item) {
  const QString text = MessagePreview::words(item);
  if (text.isNull()) return ReportLog::mtrace("未知通知");
  notificationManager->showNotification(contact->showName.value() + "：" + text,
                                        NotificationExtentionManager::CHAT_MESSAGE, contact->uid);
}

// --- Typing and read notices

void ChatManager::notifyHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<MsgSendCmNotify>();
  if (!notice) return ReportLog::mtrace("notifyHandler myMsgSendCmNotify null");
  if (!isMine(notice->toUid)) return;
  if (notice->type == MsgCmTypes::MSG_CM_TYPE_INPUT_STATE) broadcast(ChatEvent::FRIEND_INPUT_STATE, notice->fromUid);
  if (notice->type == MsgCmTypes::MSG_CM_TYPE_READ)
    broadcast(ChatEvent::YIDU_MESSAGE, notice->cmData.toString(), notice->fromUid);
}

}  // namespace velmora
