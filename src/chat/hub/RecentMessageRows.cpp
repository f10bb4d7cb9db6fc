/*
 * Turns stored notices, chat partners and unread counters into rows for the message list. all()
 * collects the rows of the feeds through feed(), which passes each type to its fill function, and
 * adds one from chat() for each recent partner. Some fill functions also write their count to
 * UnReadNews, while those for system messages and recommended customers read theirs from it. At a
 * login, countStored() therefore has to set these counters from the database before the rows can
 * show them.
 */
#include "chat/hub/RecentMessageRows.h"

#include <QtCore/QSet>

#include "chat/hub/RecentMessageListData.h"
#include "chat/leads/LeadNotices.h"
#include "contacts/CustomerName.h"
#include "model/Config.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "sql/proxy/VelmoraTeamProxy.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using namespace RecentMessageType;

constexpr int MOST_COUNTED = 100;  // a row shows "99+" from this number on

// Returns how many customers are new in a list of visits, or of customers whom the site has selected for the merchant.
// A row is new until the merchant has opened it or the whole list.
template <class Rows>
int newSenders(const Rows& rows, int type) {
  const qint64 seen = RecentMessageListData::seen(type);
  // The set counts each customer once. With `seen` at 40, unread rows 41 and 42 from one customer
  // and an unread row 39 from another give 1, because 39 is not above 40.
  QSet<QString> senders;
  for (const auto& row : rows)
    if (row.markread == -1 && row.id > seen) senders.insert(row.fromuid);
  return int(senders.size());
}

}  // namespace

std::vector<RecentMessageRows::Row> RecentMessageRows::all() const {
  std::vector<Row> rows;
  for (int type : {RECENT_MESSAGE_VELMORATUANDUI, RECENT_MESSAGE_SYSTEMMESSAGE, RECENT_MESSAGE_FANGKEZUJI,
                   RECENT_MESSAGE_ZHINENGTUIJIAN, RECENT_MESSAGE_YONGHUTUIJIAN})
    if (const Row row = feed(type)) rows.push_back(row);
  // Feeds come before chats. setRows() sorts stably, so this order remains between rows with the
  // same time.
  for (const auto& partner : user_.RecentContactsListData->toVector()) rows.push_back(chat(partner));
  return rows;
}

RecentMessageRows::Row RecentMessageRows::feed(int type) const {
  const auto row = std::make_shared<RecentMessageListVo>();
  // The type must be set before filling, because fillFootprints() and fillSelected() use it to
  // look up the flag and the last seen id.
  row->type = type;
  switch (type) {
    case RECENT_MESSAGE_VELMORATUANDUI:
      fillTeam(*row);
      return row;
    case RECENT_MESSAGE_SYSTEMMESSAGE:
      fillSystem(*row);
      return row;
    case RECENT_MESSAGE_FANGKEZUJI:
      fillFootprints(*row);
      return row;
    case RECENT_MESSAGE_ZHINENGTUIJIAN:
      return fillRecommended(*row) ? row : nullptr;
    case RECENT_MESSAGE_YONGHUTUIJIAN:
      return fillSelected(*row) ? row : nullptr;
    default:
      return nullptr;
  }
}

RecentMessageRows::Row RecentMessageRows::chat(const std::shared_ptr<Friend>& partner) {
  const auto row = std::make_shared<RecentMessageListVo>();
  const QString& name = partner->showName.value();
  row->type = RECENT_MESSAGE_CHATMESSAGE;
  row->states = partner->isOnline() ? "(在线)" : "(离线)";
  // The presence is part of the title, so a partner named "Li" who is online gets "Li(在线)".
  // updateListData() later replaces the title by the bare name and clears `states`, so the two
  // must change together.
  row->title = (name.isEmpty() ? partner->account() : name) + row->states;
  // A text that is not a number gives 0, which puts the row below all rows with a positive time.
  row->time = partner->reserve1.value().toLongLong();
  row->newMessageDis = partner->recentChatMessage;
  row->newMessageCount = partner->msgNum;
  row->partner = partner;
  return row;
}

void RecentMessageRows::fillTeam(RecentMessageListVo& row) const {
  const auto notices = VelmoraTeamProxy::getInstance().check_VelmoraTeamMsgs();
  row.title = "Velmora团队";
  // This greeting stays only if there are no notices.
  row.newMessageDis = "欢迎您来到Velmora。";
  if (!notices.empty()) {
    row.newMessageDis = notices.front().resultmsg;
    row.time = TimeShift::fromSeconds(notices.front().checkdate).value_or(0);
  }
  row.newMessageCount =
      int(std::count_if(notices.begin(), notices.end(), [](const auto& one) { return one.state == "1"; }));
  // If the value changes, this assignment also runs the notifier from followCounters(), which may
  // lower the count in the row already listed.
  UnReadNews::getInstance().velmoraTeamNewsNum = row.newMessageCount;
}

void RecentMessageRows::fillSystem(RecentMessageListVo& row) const {
  row.title = SystemMessageType::SYS_MESSAGE_STR;
  row.newMessageDis = "暂无系统消息";
  const auto newest = user_.systemMsgListData->value(0);
  // Without any message, the row keeps the placeholder, and the unread counter is not read.
  if (!newest) return;
  row.newMessageDis = newest->summary();
  row.time = newest->recvTime;
  row.newMessageCount = UnReadNews::getInstance().systemNewsNum;
}

void RecentMessageRows::fillFootprints(RecentMessageListVo& row) const {
  const auto footprints = ClientFootprintProxy::getInstance().newest(Config::MAX_CLIENTFOOTPRINT_COUNT);
  row.title = "访客足迹";
  row.newMessageDis = "暂无最新访客，有访客会及时提醒。";
  if (!footprints.empty()) {
    // If the newest notice cannot be parsed, the placeholder stays, but the visits are still
    // counted below.
    if (const auto newest = VisitNotice::read(footprints.front().remindata)) {
      const ClientFootprintRow& last = footprints.front();
      row.newMessageDis = customerName(user_, last.fromuid, last.showname) + "访问了  " + newest->title;
      row.time = newest->postTime.value_or(0);
    }
  }
  // Count only while a notice is pending. Otherwise the row keeps its initial count, and the
  // counter is set to that as well.
  if (RecentMessageListData::getInstance().isNeedNewMsgRmaind(row.type))
    row.newMessageCount = newSenders(footprints, row.type);
  UnReadNews::getInstance().footPrintNewsNum = row.newMessageCount;
}

bool RecentMessageRows::fillRecommended(RecentMessageListVo& row) const {
  const auto customers = sql_.pushNotify_get();
  if (customers.empty()) return false;
  row.title = "智能推荐";
  row.time = customers.front().time;
  row.newMessageCount = UnReadNews::getInstance().recommendNewsNum;
  // If the notice cannot be parsed, the row is still listed, only without a preview text.
  if (const auto newest = RecommendNotice::read(customers.front().recommendData))
    row.newMessageDis = newest->uName + "在关注" + newest->catentryName + "信息";
  return true;
}

bool RecentMessageRows::fillSelected(RecentMessageListVo& row) const {
  const auto customers = UserRecommendProxy::getInstance().newest(MOST_COUNTED);
  if (customers.empty()) return false;
  row.title = "精选客户";
  const UserRecommendRow& last = customers.front();
  row.newMessageDis = customerName(user_, last.fromuid, last.showname) + ": " + last.message;
  row.time = last.time;
  // Unlike fillFootprints(), this leaves the counter untouched when no notice is pending.
  if (!RecentMessageListData::getInstance().isNeedNewMsgRmaind(row.type)) return true;
  row.newMessageCount = newSenders(customers, row.type);
  UnReadNews::getInstance().userRecommendNewsNum = row.newMessageCount;
  return true;
}

void RecentMessageRows::countStored() const {
  RecentMessageListData& data = RecentMessageListData::getInstance();
  UnReadNews& news = UnReadNews::getInstance();
  const auto messages = user_.systemMsgListData->toVector();
  news.systemNewsNum = int(std::ranges::count_if(messages, [seen = data.seen(RECENT_MESSAGE_SYSTEMMESSAGE)](auto& one) {
    return one->markread == -1 && one->id > seen;
  }));
  const auto customers = PushNotifyProxy::getInstance().check_Notify();
  const auto recommended = std::ranges::count_if(
      customers, [seen = data.seen(RECENT_MESSAGE_ZHINENGTUIJIAN)](const auto& one) { return one.id > seen; });
  news.recommendNewsNum = int(std::min<qint64>(recommended, Config::MAX_PUSHNOTIFY_COUNT));
  for (const int type : {RECENT_MESSAGE_FANGKEZUJI, RECENT_MESSAGE_YONGHUTUIJIAN}) {
    // Without this flag, feed() would not count the stored visits and selected customers.
    data.updataNewMsgRmaind(type, true);
    // feed() also updates the feed's unread counter. Only that is needed here, not the row that it returns.
    feed(type);
  }
  // Set these flags last, because they depend on the counters filled above. Selected customers do
  // not affect either of them.
  WorkBenchData& desk = WorkBenchData::getInstance();
  desk.isHaveNewFangKe = news.footPrintNewsNum > 0;
  desk.isHaveNewTuiJianMessage = news.recommendNewsNum > 0;
}

std::optional<ChatViewInfo::Footprints> RecentMessageRows::visitsOf(const QString& uid) {
  std::vector<ChatViewInfo::Post> posts;
  const auto stored = ClientFootprintProxy::getInstance().check_FootprintByUid(uid);
  // Goes backwards through the stored visits and skips notices that cannot be parsed, which do not
  // count towards the limit. Stored visits 1, 2, 3 become 3, 2, 1: visit 3 is returned as the
  // first post, and 2 and 1 as the rest.
  for (auto one = stored.rbegin(); one != stored.rend() && posts.size() < Config::MAX_CLIENTFOOTPRINT_COUNT; ++one)
    if (const auto visit = VisitNotice::read(one->remindata))
      posts.push_back({visit->postID, visit->title, visit->postTime.value_or(0)});
  // front() and begin() + 1 below need at least one post.
  if (posts.empty()) return {};
  return ChatViewInfo::Footprints{posts.front(), {posts.begin() + 1, posts.end()}};
}

}  // namespace velmora
