#include "chat/leads/visitors/FangKeZuJiListModel.h"

#include "chat/hub/RecentMessageListData.h"
#include "chat/leads/LeadNotices.h"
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
    if (const auto his = std::ranges::find(visitors, stored.fromUid, &FootprintData::formUid); his != visitors.end()) {
      (*his)->extendData.push_back({visit->title, visit->postID});
      continue;
    }
    FootprintData& visitor = *visitors.emplace_back(std::make_shared<FootprintData>());
    visitor.formUid = stored.fromUid;
    visitor.showName = nameOf(stored);
    visitor.isOnline = isOnline(stored.fromUid);
    visitor.posttime = stored.time;
    visitor.markread = stored.markread;
    visitor.title = visit->title;
    visitor.postID = visit->postID;
    visitor.postUrl = visit->url;
    if (visit->postTime) visitor.time = DistanceTimeNow::getFormatTime(*visit->postTime);
  }
  if (const auto rows = ClientFootprintProxy::getInstance().check_Footprint(); !rows.empty())
    RecentMessageListData::setSeen(RecentMessageType::RECENT_MESSAGE_FANGKEZUJI, rows.back().id);
  RecentMessageListData::getInstance().updataNewMsgRmaind(RecentMessageType::RECENT_MESSAGE_FANGKEZUJI, false);
  userInfoManager->cleanFootprintMsgNum();
  return visitors;
}

// One whose name did not come in time was stored under his uid, and may have become known since.
QString FangKeZuJiListModel::nameOf(const RemindData& visit) const {
  return visit.showName == visit.fromUid ? friendTempInfo->knownName(visit.fromUid) : visit.showName;
}

// A visitor becomes a contact only when the merchant talks to him.
bool FangKeZuJiListModel::isOnline(const QString& uid) const {
  if (const auto contact = userInfoManager->getFriend(uid)) return contact->isOnline();
  const auto profiles = friendTempInfo->getTempInfo({uid});
  return !profiles.empty() && profiles.front()->isOnline();
}

Outcome<Nothing> FangKeZuJiListModel::chatWith(const std::shared_ptr<FootprintData>& visitor) {
  ChatViewInfo::Footprints posts{{visitor->postID, visitor->title}};
  for (const FootprintData::Post& post : visitor->extendData) posts.extendData.push_back({post.postID, post.title});
  const Outcome<Nothing> opened = openChat({.partner = contactOf(visitor->formUid), .businessData = posts});
  if (opened) {
    ClientFootprintProxy::getInstance().update_FootprintByUid(visitor->formUid, "markread", 1);
    userInfoManager->cleanFootprintMsgNum();
  }
  return opened;
}

// Also the visits that are too old to be listed: they would move up and bring him back.
Outcome<Nothing> FangKeZuJiListModel::remove(const std::shared_ptr<FootprintData>& visitor) {
  ClientFootprintProxy& table = ClientFootprintProxy::getInstance();
  QStringList times;
  for (const ClientFootprintRow& visit : table.check_FootprintByUid(visitor->formUid)) times += visit.time;
  return outcomeOf(table.deleteFootprints(times));
}

}  // namespace velmora
