#pragma once

#include "chat/message/DJJData.h"
#include "chat/talk/ChatManager.h"
#include "imsocket/orders/OrdersItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// The orders of customers who look for a house. One that is released enters the chat as a message of its customer.
// While it is his current one, what the merchant sends him is an answer: it goes to the orders service, and is stored
// only when that has taken it.
class HouseOrders : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;
  using Order = std::shared_ptr<DJJData>;

  // Whether it is the failure of an answer: then the order's onQiangDanResult tells the merchant why.
  static bool hasTold(const Failure& failure) { return failure.code == NOT_TAKEN; }

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ChatManager> chatManager;

  void onCreated() override;
  void listen();

  // Null for none.
  void setCurrent(const Friend& customer, const Order& order) { current_[customer.uid] = order; }
  bool hasCurrent(const Friend& customer) const { return current_.value(customer.uid) != nullptr; }
  void getFcdjjOrderInfo(const Order& order, const Reply<OrdersGetResp>& reply);

  // These answer the customer's current order. The card and the picture are those that the body names, if any.
  void startQiangDan(const QString& body, const Contact& customer, const std::shared_ptr<BaseChatVo>& card,
                     const std::shared_ptr<ImageUploadData>& picture, const Reply<Nothing>& reply);
  // Gives the voice of the stored message, whose file is the caller's to upload.
  void startVoiceQiangDan(const QString& md5, qint64 durationMs, const Contact& customer,
                          const Reply<std::shared_ptr<MsgVoiceData>>& reply);

 private:
  static constexpr int NOT_TAKEN = ResultCode::FAIL_OTHER_SERVER;

  void recvFangchanRequirementMessage(const SocketDataAgent& agent);
  // Why this order takes no answer now; nothing when it does.
  static std::optional<QiangdanStatus> obstacle(const DJJData& order);
  // The reply gets the id that the answer went under.
  void rush(const QString& body, const Contact& customer, const Reply<QString>& reply);
  void report(const char* key, const QString& oid, std::optional<int> discount = {}) const;

  LineCalls line_;
  QHash<QString, Order> current_;  // by the customer's uid
  Subscription userGone_;
};

}  // namespace velmora
