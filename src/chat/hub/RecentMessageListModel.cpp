/*
 * Serves the screens' requests about the message list, which onCreated() registers.
 * RecentMessageRows makes the rows and RecentMessageListData holds them: buildData() replaces them
 * all, while receive() updates or adds the one that a notice concerns. If a chat's preview is a
 * house-requirement order, buildData() also asks the server for its state, and the answer goes to
 * the partner, the database and the row listed by then. The counters in UnReadNews act on the rows
 * through notifiers, which can lower a row's count but not raise it.
 */
#include "chat/hub/RecentMessageListModel.h"

#include "chat/Reports.h"
#include "chat/friends/FriendEvents.h"
#include "chat/hub/HubRequests.h"
#include "chat/hub/RecentMessageRows.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatController.h"
#include "chat/team/TeamEvents.h"
#include "contacts/ContactEvents.h"
#include "contacts/FindHouseVO.h"
#include "events/ChatEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/orders/IOrders.h"
#include "model/MessageFeed.h"
#include "model/UnReadNews.h"
#include "model/UserSession.h"
#include "runtime/DLogger.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/MarkProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/UserRecommendProxy.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using namespace RecentMessageType;

constexpr char GUIDE_MARK[] = "show_guide_have_findhouse_msg";

// Requests that only open a screen.
struct Door {
  const Request<>& request;
  const Event<>& show;
  // Stays null for a screen whose opening is not reported, such as ADD_FRIEND; openScreen() then
  // only broadcasts.
  const char* report = nullptr;
};
constexpr Door DOORS[] = {
    {ChatListEvent::TO_VELMORATUANDUI, TeamEvent::SHOW_VELMORATEAM, ReportLogData::USE_VELMORA_TEAM},
    {ChatListEvent::TO_SYSTEM_MESSAGE, IMEvent::SHOW_SYSTEM_MESSAGE_TAB, ReportLogData::USE_SYSTEMMSGVIEW},
    {ChatListEvent::TO_FANGKEZUJI, ChatListEvent::SHOW_FANGKEZUJI_LIST_VIEW, ReportLogData::USE_CLIENT_FOOTPRINT},
    {ChatListEvent::TO_ZHINENGTUIJIAN, ChatListEvent::SHOW_ZHINENGTUIJIAN_LIST_VIEW,
     ReportLogData::USE_CLIENT_RECOMMEND},
    {ChatListEvent::TO_YONGHUTUIJIAN, ChatListEvent::SHOW_YONGHUTUIJIAN_LIST_VIEW, ReportLogData::USE_USER_RECOMMEND},
    {ChatListEvent::ADD_FRIEND, IMEvent::SHOW_ADD_FRIEND_VIEW},
};

}  // namespace

void RecentMessageListModel::onCreated() {
  // A new login in the same run must count again. If the flag stayed true, countNews() would skip
  // the stored news of the next merchant.
  userGone_ = UserSession::instance().onEnd([this] { isCounted_ = false; });
  followCounters();
  serve(ChatListEvent::INIT_LIST_DATA, &RecentMessageListModel::buildData);
  for (const auto& request : {ChatListEvent::INIT_ZHAOPIN_LIST_DATA, ChatListEvent::DESK_CHAT_LIST_REQUEST})
    serve(request, [this] {
      // The requester gets the shared list itself, so it must be rebuilt first. Whether it
      // contains an order is not needed here.
      buildData();
      return RecentMessageListData::getInstance().recentMessageListArrC;
    });
  serve(ChatListEvent::SHOW_GUIDE_HAVE_FINDHOUSE_MSG, [] { return MarkProxy::getInstance().markOnce(GUIDE_MARK); });
  serve(ChatListEvent::GET_FRIEND_LIST_DATA, [this] { return userInfo->friendListData; });
  serve(ChatListEvent::TAKE_NEW_MESSAGE, &RecentMessageListModel::receive);
  serve(ChatListEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE, [this](const Row& row) { openChat(row, true); });
  serve(ChatListEvent::OPEN_CHAT_VIEW_FROM_LIST, [this](const Row& row) { openChat(row, false); });
  serve(ChatListEvent::DELETE_MODEL, &RecentMessageListModel::deleteRow);
  // The handler keeps a reference to its door. This works because DOORS exists as long as the
  // program runs.
  for (const Door& door : DOORS) serve(door.request, [this, &door] { openScreen(door.show, door.report); });
}

void RecentMessageListModel::openScreen(const Event<>& show, const char* report) {
  broadcast(show);
  if (report) ReportLog::report(report);
}

bool RecentMessageListModel::buildData() {
  RecentMessageListData& data = RecentMessageListData::getInstance();
  data.setRows(RecentMessageRows(*userInfo, *sqlManager).all());
  bool hasOrder = false;
  for (const Row& row : data.recentMessageListArrC->toVector()) {
    pugi::xml_document body;
    if (row->type != RECENT_MESSAGE_CHATMESSAGE || !FindHouseVO::read(row->newMessageDis, body)) continue;
    // An expired order still counts for the return value, although the server is not asked about
    // it again.
    hasOrder = true;
    if (FindHouseVO::stateOf(body) != FindHouseVO::EXPIRED)
      askForOrder(row, QString::fromUtf8(body.document_element().child_value("oid")));
  }
  return hasOrder;
}

// std::exchange() sets isCounted_ and returns its old value. The first call after a login
// therefore counts everything, and a call after a reconnection refreshes only the team's counter.
void RecentMessageListModel::countNews() {
  const RecentMessageRows rows(*userInfo, *sqlManager);
  // feed() also updates the feed's unread counter. Only that is needed here, not the row that it returns.
  rows.feed(RECENT_MESSAGE_VELMORATUANDUI);
  // Count the stored news only when the merchant logs in, not after every reconnection: a new count would leave out
  // news that are not stored on this device.
  if (!std::exchange(isCounted_, true)) rows.countStored();
}

// Lowers the unread count in a feed's row (such as the system messages) once the merchant has read the feed on another
// screen. When news arrive, receive() raises the count.
void RecentMessageListModel::followCounters() {
  // Qt removes a callback when its QPropertyNotifier is destroyed, so counters_ must keep them
  // all.
  UnReadNews& news = UnReadNews::getInstance();
  for (const auto& [type, counter] : {std::pair(int(RECENT_MESSAGE_VELMORATUANDUI), &news.velmoraTeamNewsNum),
                                      std::pair(int(RECENT_MESSAGE_SYSTEMMESSAGE), &news.systemNewsNum),
                                      std::pair(int(RECENT_MESSAGE_FANGKEZUJI), &news.footPrintNewsNum),
                                      std::pair(int(RECENT_MESSAGE_ZHINENGTUIJIAN), &news.recommendNewsNum),
                                      std::pair(int(RECENT_MESSAGE_YONGHUTUIJIAN), &news.userRecommendNewsNum)})
    counters_.push_back(counter->addNotifier([type, counter] {
      const auto& rows = RecentMessageListData::getInstance().recentMessageListArrC;
      const Row row = rows->find([type](const RecentMessageListVo& one) { return one.type == type; });
      // A counter below zero is shown as 0.
      const int left = std::max(0, counter->value());
      // Only a falling counter changes the row: a row with 5 goes to 2 when the counter drops to
      // 2, but a row with 2 stays at 2 when the counter rises to 3.
      if (!row || row->newMessageCount <= left) return;
      row->newMessageCount = left;
      rows->itemUpdated(row.get());
    }));
}

void RecentMessageListModel::askForOrder(const Row& row, const QString& oid) {
  DLogger::log("getOrderInfo : " + oid);
  OrdersGetReq request;
  request.oid = oid;
  // `asked` is a copy of the preview at the time of the request. If the partner's preview differs
  // when the answer comes, the answer belongs to an older order and is dropped, as is a failed
  // request.
  const auto answered = [this, row, asked = row->newMessageDis](const Outcome<OrdersGetResp>& order) {
    // Meanwhile the customer may have sent another order.
    if (order && row->partner->recentChatMessage == asked) myOrdersGetRespHandler(row, *order);
  };
  line_.ask<OrdersGetResp>(IMSocket::orders(), &IOrders::getOrderReq, request, answered);
}

void RecentMessageListModel::myOrdersGetRespHandler(const Row& row, const OrdersGetResp& order) {
  pugi::xml_document body;
  if (!FindHouseVO::read(row->partner->recentChatMessage, body)) return;
  using namespace EConstPBOrdersGetRespState;
  // The node is a handle into `body`, so setting its text below changes what
  // MsgXMLAnalysis::write() returns. An order without this element is left as it is.
  const pugi::xml_node state = body.document_element().child("djjtype");
  if (!state) return;
  const bool isAnswered = FindHouseVO::stateOf(body) == FindHouseVO::ANSWERED;
  // An order that the merchant has answered stays ANSWERED even if the server reports that it has
  // reached its maximum of users. Expiry, on the next line, replaces either state. Other server
  // states change nothing.
  if (order.state == PB_ORDERS_GET_STATE_USERS_MAX && !isAnswered) state.text() = int(FindHouseVO::FULL);
  if (order.state == PB_ORDERS_GET_STATE_EXPIRED) state.text() = int(FindHouseVO::EXPIRED);
  const auto& partner = row->partner;
  // Change the partner too, not only the row: RecentMessageRows::chat() copies the preview from
  // the partner at each rebuild, and would otherwise bring back the old state.
  partner->recentChatMessage = MsgXMLAnalysis::write(body);
  ContactsProxy::getInstance().updatePreview(partner->uid, partner->recentChatMessage);
  // Look up the partner's row again. Since the request was sent, the rows may have been rebuilt, or this one deleted.
  const auto& rows = RecentMessageListData::getInstance().recentMessageListArrC;
  const Row listed = rows->find([&](const RecentMessageListVo& one) { return one.partner == partner; });
  if (!listed) return;
  listed->newMessageDis = partner->recentChatMessage;
  rows->itemUpdated(listed.get());
}

void RecentMessageListModel::onRead(const std::shared_ptr<Friend>& partner) {
  const auto& rows = RecentMessageListData::getInstance().recentMessageListArrC;
  // Rows of feeds have no partner, so check the pointer before comparing the uid.
  const Row row =
      rows->find([&](const RecentMessageListVo& one) { return one.partner && one.partner->uid == partner->uid; });
  if (!row) return;
  row->newMessageCount = partner->msgNum;
  rows->itemUpdated(row.get());
}

void RecentMessageListModel::receive(const NewMessageNotice& notice) {
  RecentMessageListData& data = RecentMessageListData::getInstance();
  if (notice.type == RECENT_MESSAGE_CHATMESSAGE) {
    // For a partner who is not found, no row changes, but the broadcast below is still sent.
    if (const auto partner = userInfoManager->getRecent(notice.data))
      data.updateListData(RecentMessageRows::chat(partner));
  } else {
    // For visitors and selected customers, the row now shows how many are new, until the merchant opens their list.
    data.updataNewMsgRmaind(notice.type, true);
    // The flag must be set before this call, because feed() counts new visitors and selected
    // customers only while it is on. feed() may return null, which updateListData() ignores.
    data.updateListData(RecentMessageRows(*userInfo, *sqlManager).feed(notice.type));
  }
  broadcast(ChatListEvent::RECEIVE_ZP_NEW_MESSAGE, data.recentMessageListArrC);
}

void RecentMessageListModel::openChat(const Row& row, bool withVisits) {
  if (!row || !row->partner) return;
  const QString& uid = row->partner->uid;
  ChatViewInfo info{.partner = row->partner};
  if (withVisits) info.businessData = RecentMessageRows::visitsOf(uid);
  // Mark the visits as read only if the chat was opened. newSenders() counts rows with -1, so from
  // now on this customer's stored visits no longer count as new.
  if (ChatController::openFor(info)) ClientFootprintProxy::getInstance().update_FootprintByUid(uid, "markread", 1);
}

void RecentMessageListModel::deleteRow(const Row& row) {
  if (!row) return;
  RecentMessageListData& data = RecentMessageListData::getInstance();
  // Delete the stored data as well as the row, because buildData() makes the rows from them:
  // fillSelected(), for instance, returns a row as long as one customer is stored. Types without a
  // case, such as the visitors, keep their rows.
  switch (row->type) {
    case RECENT_MESSAGE_CHATMESSAGE:
      userInfoManager->deleteRecentContacts({row->partner});
      broadcast(IMEvent::READ_MESSAGE, row->partner);
      data.deleteItem_chatMessage(row);
      break;
    case RECENT_MESSAGE_ZHINENGTUIJIAN:
      PushNotifyProxy::getInstance().del_Notify();
      userInfoManager->cleanRecommendMsgNum();
      data.deleteItem_zhiNengTuiJiang(row);
      break;
    case RECENT_MESSAGE_YONGHUTUIJIAN:
      UserRecommendProxy::getInstance().del_all_UserRecommend();
      userInfoManager->cleanUserRecommendMsgNum();
      data.deleteItem_YonghuTuiJian(row);
      break;
    default:
      break;
  }
}

}  // namespace velmora
