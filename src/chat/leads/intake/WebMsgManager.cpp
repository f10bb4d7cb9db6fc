/*
 * Takes in two kinds of notices and stores them before announcing them. Visits are collected in
 * stored_ and live_ and written in batches; recommendations are written one at a time, with
 * recommended_ as the guard against repeats. Both go through notices_ with a function that returns
 * false if the write failed. After a successful write come the counters, the notification and a
 * broadcast to the chat list. Visitors' names are asked for last, and the stored rows are
 * corrected when the names arrive.
 */
#include "chat/leads/intake/WebMsgManager.h"

#include "chat/Reports.h"
#include "chat/leads/LeadNotices.h"
#include "chat/talk/Inbox.h"
#include "contacts/CustomerName.h"
#include "events/ChatListEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/line/ICustomSocket.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/web/Iweb.h"
#include "model/CarWorkbenchData.h"
#include "model/Chat.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "model/WorkBenchData.h"
#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "utils/OutsideXml.h"
#include "utils/ReportLog.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using namespace RecentMessageType;

// Formats a time as the site expects it: with the hour on the 12-hour clock, but without AM or PM.
QString lastmodOf(const QDateTime& time) {
  // The AP in the format is what switches hh to the 12-hour clock. 15:04:05 is first written as
  // "03:04:05 PM" after the date, and section() then keeps the date and the time and drops the
  // third part.
  return time.toString("yyyy-MM-dd hh:mm:ss AP").section(' ', 0, 1);
}

QString recommendedPost(const IntegrityHouseListData& listing, const QString& reason) {
  const std::pair<const char*, QString> parts[] = {
      {"id", listing.id},
      {"title", listing.title},
      {"image", listing.image},
      {"url", listing.url},
      {"lastmod", lastmodOf(QDateTime::fromMSecsSinceEpoch(Clock::instance().now()))},
      {"reason", reason}};
  QString document = "<info>\n";
  for (const auto& [name, value] : parts) {
    const QString text = QString::fromUtf8(xmlText(value)).trimmed().toHtmlEscaped();
    document += text.isEmpty() ? QString("  <%1/>\n").arg(name) : QString("  <%1>%2</%1>\n").arg(name, text);
  }
  return document + "</info>";
}

// Raises the counter. If its value is unknown (-1), because the query for it has failed, counts from 0.
void addTo(QProperty<int>& counter, int by) {
  counter = std::max(counter.value(), 0) + by;
}

bool isOfToday(const RemindData& visit) {
  const auto notice = VisitNotice::read(visit.remindData);
  // A notice without a time is treated as posted at time 0, the epoch, so it does not count as one
  // of today's.
  return notice && QDateTime::fromMSecsSinceEpoch(notice->postTime.value_or(0)).date() == TimeShift::today();
}

void countVisits(const WorkBenchData& desk, int visits) {
  addTo(UnReadNews::getInstance().baseDeskPrintNum, visits);
  const bool isCarDealer = desk.vipType == QrnFatherType::QRN_FATHER_TYPE_QICHE;
  if (isCarDealer) addTo(CarWorkbenchData::getInstance().todayVisitCount, visits);
}

}  // namespace

void WebMsgManager::onCreated() {
  // What is remembered belongs to one user: leftover uids would suppress the next user's
  // recommendations, and waiting visits would be stored for the wrong user.
  userGone_ = UserSession::instance().onEnd([this] {
    recommended_.clear();
    live_.clear();
    stored_.clear();
  });
}

// Fills recommended_ from the database before the listeners are added, so that a push about a
// customer who is already stored is recognised as a repeat.
void WebMsgManager::startWebMsgListener() {
  recommended_.clear();
  for (const ClientRecommendData& stored : sqlManager->pushNotify_get())
    if (const auto notice = RecommendNotice::read(stored.recommendData))
      recommended_.insert(notice->uid);
    else
      DLogger::log("推荐XML解析错误:" + stored.recommendData);
  // Fetch the missing names of stored visitors: the app may have ended before the names arrived.
  Visits nameless = sqlManager->footprint_get();
  std::erase_if(nameless, [](const RemindData& visit) { return visit.showName != visit.fromUid; });
  if (!nameless.empty()) fetchNames(nameless);
  IMSocket::web().addListener(Iweb::REMIND_NOTIFY, {this, &WebMsgManager::remindNotifyHandler});
  IMSocket::socket().addListener(SocketManage::SOCKET_READ, {this, &WebMsgManager::onRead});
  IMSocket::msg().addListener(IMsg::PUSH_NOTIFY, {this, &WebMsgManager::pushNotifyHandler});
}

// --- Visitors

void WebMsgManager::remindNotifyHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<WebRemindNotify>();
  const QString& self = userInfoManager->getSelfUid();
  if (!notice || notice->remindType != WebRemindTypes::WEB_REMIND_ACCESS) return;
  if (notice->fromUid == self || !isAddressedTo(self, notice->toUid)) return;
  DLogger::log("收到访客信息");
  (agent.type == SocketDataAgent::ONLINE ? live_ : stored_)
      .push_back({notice->fromUid, notice->time, notice->remindData,
                  customerName(*userInfoManager->userInfo, notice->fromUid)});
  // While the socket is still reading, the visit waits for SOCKET_READ, which leads to
  // takeArrived() through onRead(), so that visits read together are written together. Otherwise
  // it is stored at once.
  if (!IMSocket::socket().isReading()) takeArrived();
}

// Stores all arrived visits in one step: each write takes time, and a stranger can make any number of visits.
void WebMsgManager::takeArrived() {
  for (const bool areLive : {false, true}) {
    // The list is emptied before its visits are handed on, so that the next call does not take
    // them again.
    const Visits visits = std::exchange(areLive ? live_ : stored_, {});
    if (visits.empty()) continue;
    QStringList key;
    for (const RemindData& visit : visits) key << visit.fromUid << visit.remindData;
    notices_.keep(key, [=, this] { return storeVisits(visits, areLive); });
  }
}

// Returns false only if the transaction failed. A batch that holds nothing but copies returns
// true, as there is nothing left to store, but it raises no counter and shows no notification.
bool WebMsgManager::storeVisits(const Visits& visits, bool areLive) {
  Visits news;
  const bool stored = userTable().together([&] {
    // Starts from an empty list, so that running this block again would not announce a visit
    // twice.
    news.clear();
    for (const RemindData& visit : visits) {
      // The notice contains the post and the time in milliseconds, so an equal notice is a copy.
      if (ClientFootprintProxy::getInstance().has_received(visit.fromUid, visit.remindData)) continue;
      sqlManager->footprint_insert(news.emplace_back(visit));
    }
  });
  if (!stored || news.empty()) return stored;

  WorkBenchData& desk = WorkBenchData::getInstance();
  desk.fangKeName = news.back().showName;
  desk.isHaveNewFangKe = true;
  // Of three new live visits, one of them from yesterday, two are counted.
  if (areLive) countVisits(desk, int(std::ranges::count_if(news, isOfToday)));
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RECENT_MESSAGE_FANGKEZUJI, {}});
  notificationManager->showNotification("有1个新的访客", NotificationExtentionManager::FOOTPRINT);
  for (size_t i = 0; i < news.size(); ++i) ReportLog::report(ReportLogData::RECV_FOOTPRINT);
  fetchNames(news);
  return true;
}

void WebMsgManager::fetchNames(const Visits& visits) {
  QStringList visitors;
  // A visitor with several visits is asked for once, but the handler gets all the visits, since
  // each has its own row to correct.
  for (const RemindData& visit : visits)
    if (!visitors.contains(visit.fromUid)) visitors += visit.fromUid;
  friendTempInfo->queryUserTempInfo(visitors, bound([this, visits](const FriendTempInfoManager::People& profiles) {
                                      updataFriendHandler(visits, profiles);
                                    }));
}

void WebMsgManager::updataFriendHandler(const Visits& visits, const FriendTempInfoManager::People& profiles) {
  QHash<QString, QString> names;
  for (const auto& profile : profiles) {
    const QString& uid = profile->uid;
    names[uid] = customerName(*userInfoManager->userInfo, uid, profile->showName());
    if (!userInfoManager->hasFriend(uid)) continue;
    userInfoManager->updateFriendState(uid, profile->state);
    userInfoManager->updateFriendMobileState(uid, profile->mobileState);
  }
  Visits renamed;
  // A visitor missing from the reply falls back to the present name and is left out, so each uid
  // in renamed has an entry in names. If nobody is left, no transaction is opened and no broadcast
  // is sent.
  for (const RemindData& visit : visits)
    if (names.value(visit.fromUid, visit.showName) != visit.showName) renamed.push_back(visit);
  const bool stored = !renamed.empty() && userTable().together([&] {
    for (const RemindData& visit : renamed) sqlManager->footprint_update(visit.time, "showname", names[visit.fromUid]);
  });
  if (!stored) return;
  auto& latest = WorkBenchData::getInstance().fangKeName;
  // The desk takes the new name only if it still shows the old one, so the name of a later visitor
  // stays.
  for (const RemindData& visit : renamed)
    if (latest.value() == visit.showName) latest = names[visit.fromUid];
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RECENT_MESSAGE_FANGKEZUJI, {}});
}

// --- Recommended customers

void WebMsgManager::pushNotifyHandler(const SocketDataAgent& agent) {
  DLogger::log("推送通知");
  const auto* const push = agent.as<PushMsgNotify>();
  if (!push || push->msgType != PushMsgType::PUSH_PERSONAL_MSG) return;
  const auto notice = RecommendNotice::read(push->msgData);
  if (!notice) return DLogger::log("推送通知XML解析错误:" + push->msgData);
  if (!notice->isRecommendation) return;
  // The time is taken here and not when the row is written, so a delay in storing does not change
  // it.
  const ClientRecommendData recommendation{Clock::instance().now(), push->msgTtl, push->msgData};
  notices_.keep({notice->uid}, [=, this, uid = notice->uid, isLive = agent.type == SocketDataAgent::ONLINE] {
    return storeRecommendation(uid, recommendation, isLive);
  });
}

bool WebMsgManager::storeRecommendation(const QString& uid, ClientRecommendData recommendation, bool isLive) {
  // A repeat counts as done and returns true; false is kept for a failed insert.
  if (recommended_.contains(uid)) {
    DLogger::log("客户推荐去重 uid：" + uid);
    return true;
  }
  DLogger::log("通知为客户推荐");
  if (!sqlManager->pushNotify_insert(recommendation)) return false;
  // Remembered only after the insert has succeeded. If it were done earlier, a new attempt after a
  // failure would be taken for a repeat, and the recommendation would be lost.
  recommended_.insert(uid);

  auto& unread = UnReadNews::getInstance().recommendNewsNum;
  unread = unread + 1;
  // The unread number above rises for each newly stored recommendation, the desk's number only for
  // those that arrived online.
  if (isLive) addTo(UnReadNews::getInstance().baseDeskRecommendNum, 1);
  notificationManager->showNotification("有1条新的客户推荐", NotificationExtentionManager::RECOMMENDATION);
  ReportLog::report(ReportLogData::RECV_RECOMMEND);
  WorkBenchData::getInstance().isHaveNewTuiJianMessage = true;
  WorkBenchData::getInstance().operateTuiJiangInfo(recommendation);
  // Sent last, so that listeners find the counters and the desk already updated.
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RECENT_MESSAGE_ZHINENGTUIJIAN, {}});
  return true;
}

void WebMsgManager::sendRecommend(const QString& toUid, const IntegrityHouseListData& listing, const QString& reason,
                                  const Reply<Nothing>& reply) {
  WebRecommendPostReq request;
  request.fromUid = userInfoManager->getSelfUid();
  request.toUid = toUid;
  request.recommendData = recommendedPost(listing, reason);
  line_.ask<Nothing>(IMSocket::web(), &Iweb::recommendPost, request, reply);
}

}  // namespace velmora
