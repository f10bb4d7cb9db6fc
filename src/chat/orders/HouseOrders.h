#pragma once

#include "chat/message/DJJData.h"
#include "chat/talk/ChatManager.h"
#include "imsocket/orders/OrdersItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

class PostsFCChatVo;
struct SendMessageVo;

// Handles house orders: customers who look for a home ask several merchants for offers. An order appears in the chat as
// a message, and is current until the customer writes something else. Meanwhile, the merchant's messages are sent to
// the orders service as answers. The service accepts only the first one.
class HouseOrders : public AbstractLogicModel {
 public:
  using Contact = std::shared_ptr<Friend>;
  using Order = std::shared_ptr<DJJData>;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ChatManager> chatManager;

  void onCreated() override;
  void listen();

  // Sets the customer's current order, which the merchant's messages answer; null if there is none.
  void setCurrent(const Friend& customer, const Order& order);
  bool hasCurrent(const Friend& customer) const { return current_.value(customer.uid) != nullptr; }
  void getFcdjjOrderInfo(const Order& order, const Reply<OrdersGetResp>& reply);

  // Returns a function that sends a message as the answer to the customer's current order; null if there is no order.
  // `message` is null for a voice message. If the orders service refuses a text, the text returns to the input field,
  // unless the customer may have received it. Any other refused message stays in the chat as unsent.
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
  // store() sets, and stored() returns, the text of the XML element `name` in the order's message in the log.
  [[nodiscard]] static bool store(const Answer& answer, const char* name, const QString& text);
  static QString stored(const Friend& customer, const QString& oid, const char* name);
  // Returns the ids of the merchant's answers to the order that `answer` belongs to. Leaves out those that the orders
  // service has certainly not accepted: the customer may have received all others.
  static QStringList sentTo(const Answer& answer);
  void tell(const Answer& answer, std::optional<DJJData::Status> status, const QiangdanStatus& outcome);
  // Returns the order that `answer` belongs to if it is still the customer's current one, else null.
  Order watched(const Answer& answer) const;
  void reportTaken(const Answer& answer) const;
  void report(const char* key, const QString& oid, std::optional<int> discount = {}) const;

  LineCalls line_;
  QHash<QString, Order> current_;  // each customer's current order, by the customer's uid
  QSet<QString> taken_;            // ids of answers that are known to have reached the customer
  Subscription userGone_;
};

}  // namespace velmora
