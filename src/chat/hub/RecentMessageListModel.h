#pragma once

#include "chat/hub/RecentMessageListData.h"
#include "contacts/UserInfoManager.h"
#include "events/ChatListEvent.h"
#include "imsocket/orders/OrdersItems.h"
#include "model/AbstractHandleModel.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Keeps the recent messages current and does what their rows are asked to do, for the message tab and for the desks of
// the trades. Every request is one of ChatListEvent.
class RecentMessageListModel : public AbstractHandleModel {
 public:
  using Row = RecentMessageListData::Row;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<SQLManager> sqlManager;

  void onCreated() override;
  // Whether or not the list is opened.
  void countNews();
  // The server's answer about the order of a row.
  void myOrdersGetRespHandler(const Row& row, const OrdersGetResp& order);
  // The row follows when the partner's messages were read.
  void onRead(const std::shared_ptr<Friend>& partner);

 private:
  // Builds all rows anew, and tells whether a customer's house-requirement order is among them.
  bool buildData();
  void followCounters();
  void openScreen(const Event<>& show, const char* report);
  void askForOrder(const Row& row, const QString& oid);
  void receive(const NewMessageNotice& notice);
  void openChat(const Row& row, bool withVisits);
  void deleteRow(const Row& row);

  LineCalls line_;
  bool isCounted_ = false;  // what this merchant had when he came
  Subscription userGone_;
  std::vector<QPropertyNotifier> counters_;
};

}  // namespace velmora
