#include "chat/leads/intake/WebMsgManager.h"

#include "chat/Reports.h"
#include "chat/leads/LeadNotices.h"
#include "chat/talk/Inbox.h"
#include "contacts/CustomerName.h"
#include "events/ChatListEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/msg/IMsg.h"
#include "imsocket/web/Iweb.h"
#include "model/Chat.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "model/WorkBenchData.h"
#include "runtime/DLogger.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using namespace RecentMessageType;

// The site reads the hour on the 12-hour clock, with no sign of which half of the day it is.
QString lastmodOf(const QDateTime& time) {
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
    const QString text = value.trimmed().toHtmlEscaped();
    document += text.isEmpty() ? QString("  <%1/>\n").arg(name) : QString("  <%1>%2</%1>\n").arg(name, text);
  }
  return document + "</info>";
}

}  // namespace

void WebMsgManager::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] { recommended_.clear(); });
}

void WebMsgManager::startWebMsgListener() {
  recommended_.clear();
  for (const ClientRecommendData& stored : sqlManager->pushNotify_get())
    if (const auto notice = RecommendNotice::read(stored.recommendData))
      recommended_.insert(notice->uid);
    else
      DLogger::log("推荐XML解析错误:" + stored.recommendData);
  IMSocket::web().addListener(Iweb::REMIND_NOTIFY, {this, &WebMsgManager::remindNotifyHandler});
  IMSocket::msg().addListener(IMsg::PUSH_NOTIFY, {this, &WebMsgManager::pushNotifyHandler});
}

// --- Visitors

void WebMsgManager::remindNotifyHandler(const SocketDataAgent& agent) {
  const auto* const notice = agent.as<WebRemindNotify>();
  const QString& self = userInfoManager->getSelfUid();
  if (!notice || notice->remindType != WebRemindTypes::WEB_REMIND_ACCESS) return;
  if (notice->fromUid == self || !isAddressedTo(self, notice->toUid)) return;
  DLogger::log("收到访客信息");
  const RemindData visit{notice->fromUid, notice->time, notice->remindData,
                         customerName(*userInfoManager->userInfo, notice->fromUid)};
  notices_.keep({visit.fromUid, visit.remindData}, [this, visit] { return storeVisit(visit); });
}

bool WebMsgManager::storeVisit(RemindData visit) {
  // The notice names the post and the millisecond: an equal one is a copy.
  if (ClientFootprintProxy::getInstance().has_received(visit.fromUid, visit.remindData)) return true;
  if (!sqlManager->footprint_insert(visit)) return false;

  WorkBenchData& desk = WorkBenchData::getInstance();
  desk.fangKeName = visit.showName;
  desk.isHaveNewFangKe = true;
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RECENT_MESSAGE_FANGKEZUJI, {}});
  notificationManager->showNotification("有1个新的访客", NotificationExtentionManager::FOOTPRINT);
  ReportLog::startReport(userInfoManager->getSelfUid(), ReportLogData::RECV_FOOTPRINT);
  friendTempInfo->queryUserTempInfo({visit.fromUid}, bound([this, visit](const FriendTempInfoManager::People& people) {
                                      for (const auto& profile : people)
                                        if (profile->uid == visit.fromUid) updataFriendHandler(visit, *profile);
                                    }));
  return true;
}

void WebMsgManager::updataFriendHandler(const RemindData& visit, const SimpleFriend& profile) {
  if (userInfoManager->hasFriend(profile.uid)) {
    userInfoManager->updateFriendState(profile.uid, profile.state);
    userInfoManager->updateFriendMobileState(profile.uid, profile.mobileState);
  }
  const QString name = customerName(*userInfoManager->userInfo, profile.uid, profile.showName());
  if (name == visit.showName || !sqlManager->footprint_update(visit.time, "showname", name)) return;
  if (auto& latest = WorkBenchData::getInstance().fangKeName; latest.value() == visit.showName) latest = name;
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
  const ClientRecommendData recommendation{Clock::instance().now(), push->msgTtl, push->msgData};
  notices_.keep({notice->uid},
                [this, uid = notice->uid, recommendation] { return storeRecommendation(uid, recommendation); });
}

bool WebMsgManager::storeRecommendation(const QString& uid, ClientRecommendData recommendation) {
  if (recommended_.contains(uid)) {
    DLogger::log("客户推荐去重 uid：" + uid);
    return true;
  }
  DLogger::log("通知为客户推荐");
  if (!sqlManager->pushNotify_insert(recommendation)) return false;
  recommended_.insert(uid);

  auto& unread = UnReadNews::getInstance().recommendNewsNum;
  unread = unread + 1;
  notificationManager->showNotification("有1条新的客户推荐", NotificationExtentionManager::RECOMMENDATION);
  ReportLog::startReport(userInfoManager->getSelfUid(), ReportLogData::RECV_RECOMMEND);
  WorkBenchData::getInstance().isHaveNewTuiJianMessage = true;
  WorkBenchData::getInstance().operateTuiJiangInfo(recommendation);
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
