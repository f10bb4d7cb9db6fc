#pragma once

#include "chat/hub/RecentMessageListData.h"
#include "contacts/UserInfoManager.h"
#include "events/ChatListEvent.h"
#include "imsocket/orders/OrdersItems.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Keeps the rows of the message list up to date, for the message tab, and for the screens on which shops and recruiters
// see their messages.
class RecentMessageListModel : public AbstractHandleModel {
 public:
  using Row = RecentMessageListData::Row;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<SQLManager> sqlManager;

  void onCreated() override;
  // Call it after a login. Counts the unread news, even if the list is never opened.
  void countNews();
  // Call it when the server has returned the order that a row shows. Updates the order's state in the row.
  void myOrdersGetRespHandler(const Row& row, const OrdersGetResp& order);
  // Call it when the partner's messages were read, and Friend::msgNum was updated. Copies this count to the partner's
  // row.
  void onRead(const std::shared_ptr<Friend>& partner);

 private:
  // Rebuilds all rows. Returns whether one of them shows a customer's house-requirement order.
  bool buildData();
  void followCounters();
  void openScreen(const Event<>& show, const char* report);
  void askForOrder(const Row& row, const QString& oid);
  void receive(const NewMessageNotice& notice);
  void openChat(const Row& row, bool withVisits);
  void deleteRow(const Row& row);

  LineCalls line_;
  bool isCounted_ = false;  // whether countNews() has counted the stored news; it does so once after each login
  Subscription userGone_;
  std::vector<QPropertyNotifier> counters_;
};

}  // namespace velmora
