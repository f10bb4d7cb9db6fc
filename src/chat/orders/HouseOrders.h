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
  void setCurrent(const Friend& customer, const Order& order);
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
  void nameStoredOrders();
  void recvFangchanRequirementMessage(const SocketDataAgent& agent);
  void rush(const Answer& answer, const SendMessageData& sending, const Reply<Nothing>& reply);
  void rushed(const Answer& answer, const QString& id, bool isCopy, const Outcome<Nothing>& taken,
              const Reply<Nothing>& reply);
  // With the order, by this name.
  [[nodiscard]] static bool store(const Answer& answer, const char* name, const QString& text);
  static QString stored(const Friend& customer, const QString& oid, const char* name);
  // The ids of his answers that may be with the customer. They are stored before they go out.
  static QStringList sentTo(const Answer& answer);
  void tell(const Answer& answer, std::optional<DJJData::Status> status, const QiangdanStatus& outcome);
  // The order, while it is the customer's current one.
  Order watched(const Answer& answer) const;
  void reportTaken(const Answer& answer) const;
  void report(const char* key, const QString& oid, std::optional<int> discount = {}) const;

  LineCalls line_;
  QHash<QString, Order> current_;  // by the customer's uid
  QSet<QString> taken_;            // ids of answers that are known to be with their customers
  Subscription userGone_;
};

}  // namespace velmora
