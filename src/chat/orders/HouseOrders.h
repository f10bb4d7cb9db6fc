#pragma once

#include "chat/message/DJJData.h"
#include "chat/talk/ChatManager.h"
#include "imsocket/orders/OrdersItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

class PostsFCChatVo;
struct SendMessageVo;

// The orders of customers who look for a house. One that is released enters the chat as a message of its customer.
// While it is his current one, the merchant's messages to him answer it: they go to the orders service, which takes one
// of them and refuses the others until he has written.
class HouseOrders : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;
  using Order = std::shared_ptr<DJJData>;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ChatManager> chatManager;

  void onCreated() override;
  void listen();

  // Null for none.
  void setCurrent(const Friend& customer, const Order& order) { current_[customer.uid] = order; }
  bool hasCurrent(const Friend& customer) const { return current_.value(customer.uid) != nullptr; }
  void getFcdjjOrderInfo(const Order& order, const Reply<OrdersGetResp>& reply);

  // For a message to this customer; null for one that answers no order. A text that is refused comes back into the
  // field, and anything else stays in the chat as unsent. Give no message for a voice.
  MessageRoad roadTo(const Contact& customer, const SendMessageVo* message = nullptr);

 private:
  struct Answer {
    Contact customer;
    QString oid, text = {};
    std::shared_ptr<PostsFCChatVo> house = {};
    std::optional<int> discount = {};
  };
  // The answer that reached an order's customer first, as far as one can tell.
  struct First {
    QString msgid;  // null before there is any, and empty for one that nobody here knows
    bool isTaken = false;
    // By id: those behind it. Were they sent before it has ended, nobody could tell which of them was taken.
    std::map<QString, std::function<void()>> next = {};
  };

  void nameStoredOrders();
  void recvFangchanRequirementMessage(const SocketDataAgent& agent);
  void rush(const Answer& answer, const MsgSendReq& message, const Reply<Nothing>& reply);
  void rushed(const Answer& answer, const QString& id, bool isCopy, const Outcome<Nothing>& taken,
              const Reply<Nothing>& reply);
  static void storeState(const Answer& answer, int state);
  void sendNext(const QString& oid);
  void tell(const Answer& answer, std::optional<DJJData::Status> status, const QiangdanStatus& outcome);
  // The order, while it is the customer's current one.
  Order watched(const Answer& answer) const;
  void reportTaken(const Answer& answer) const;
  void report(const char* key, const QString& oid, std::optional<int> discount = {}) const;

  LineCalls line_;
  QHash<QString, Order> current_;  // by the customer's uid
  QHash<QString, First> first_;    // by the order's id
  Subscription userGone_;
};

}  // namespace velmora
