#include "chat/leads/visitors/FangKeZuJiListModel.h"

#include "chat/hub/RecentMessageListData.h"
#include "chat/hub/RecentMessageRows.h"
#include "chat/leads/LeadNotices.h"
#include "contacts/CustomerName.h"
#include "events/ChatEvent.h"
#include "model/FeaturesVO.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "utils/TimeShift.h"

namespace velmora {

FangKeZuJiListModel::FangKeZuJiListModel() {
  using namespace ChatListEvent;
  serve(INIT_FANGKEZUJI_LIST_DATA, &FangKeZuJiListModel::load);
  serve(CLICK_FANGKEZUJI_LIST, &FangKeZuJiListModel::chatWith);
  serve(DELETE_ZUJI_INFO, &remove);
  serve(CLICK_FANGKEZUJI_HELP,
        [this] { broadcast(ChatEvent::SHOW_FEATRUES_DETAIL_EVENT, FeaturesVO::footprintHelp()); });
}

Footprints FangKeZuJiListModel::load() {
  Footprints visitors;
  for (const RemindData& stored : sqlManager->footprint_get()) {
    const auto visit = VisitNotice::read(stored.remindData);
    if (!visit) continue;
    if (std::ranges::count(visitors, stored.fromUid, &FootprintData::formUid) > 0) continue;
    FootprintData& visitor = *visitors.emplace_back(std::make_shared<FootprintData>());
    visitor.formUid = stored.fromUid;
    visitor.showName = customerName(*userInfoManager->userInfo, stored.fromUid, stored.showName);
    visitor.isOnline = isOnline(stored.fromUid);
    visitor.posttime = stored.time;
    visitor.markread = stored.markread;
    visitor.title = visit->title;
    visitor.postID = visit->postID;
    visitor.postUrl = visit->url;
    if (visit->postTime) visitor.time = DistanceTimeNow::getFormatTime(*visit->postTime);
  }
  if (const auto latest = ClientFootprintProxy::getInstance().newest(1); !latest.empty())
    RecentMessageListData::setSeen(RecentMessageType::RECENT_MESSAGE_FANGKEZUJI, latest.front().id);
  RecentMessageListData::getInstance().updataNewMsgRmaind(RecentMessageType::RECENT_MESSAGE_FANGKEZUJI, false);
  userInfoManager->cleanFootprintMsgNum();
  return visitors;
}

// Also looks at the cached profiles, since a visitor is no contact until the merchant opens a chat or the visitor
// writes.
bool FangKeZuJiListModel::isOnline(const QString& uid) const {
  if (const auto contact = userInfoManager->getFriend(uid)) return contact->isOnline();
  const auto profiles = friendTempInfo->getTempInfo({uid});
  return !profiles.empty() && profiles.front()->isOnline();
}

Outcome<Nothing> FangKeZuJiListModel::chatWith(const std::shared_ptr<FootprintData>& visitor) {
  const Outcome<Nothing> opened =
      openChat({.partner = contactOf(visitor->formUid), .businessData = RecentMessageRows::visitsOf(visitor->formUid)});
  if (opened) {
    ClientFootprintProxy::getInstance().update_FootprintByUid(visitor->formUid, "markread", 1);
    userInfoManager->cleanFootprintMsgNum();
  }
  return opened;
}

// Deletes all visits of this visitor. The list reads only the newest visits: if older ones were left, the visitor would
// come back.
Outcome<Nothing> FangKeZuJiListModel::remove(const std::shared_ptr<FootprintData>& visitor) {
  ClientFootprintProxy& table = ClientFootprintProxy::getInstance();
  QStringList times;
  for (const ClientFootprintRow& visit : table.check_FootprintByUid(visitor->formUid)) times += visit.time;
  return outcomeOf(table.deleteFootprints(times));
}

}  // namespace velmora
