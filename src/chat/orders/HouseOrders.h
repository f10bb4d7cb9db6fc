#pragma once

#include "chat/message/DJJData.h"
#include "chat/talk/ChatManager.h"
#include "imsocket/orders/OrdersItems.h"
#include "services/calls/LineCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// The merchant's answer to an order: a chat message.
struct OrderAnswer {
  std::shared_ptr<Friend> customer;
  QString oid, msgid, body;
  QString stored = {};  // by the log in place of the body
  std::shared_ptr<ImageUploadData> picture = {};
  std::function<void()> delivered = {};  // hears once the customer has it, however late that is known
  bool isBack = false;                   // its text is in the field again

  const QString& inLog() const { return stored.isEmpty() ? body : stored; }
  bool operator==(const OrderAnswer& other) const { return oid == other.oid && body == other.body; }
};

// An answer that has reached its customer, as the log has it.
struct TakenAnswer {
  OrderAnswer answer;
  std::shared_ptr<MsgItem> message;
};

// The orders of customers who look for a house. One that is released enters the chat as a message of its customer.
// While it is his current one, what the merchant sends him is an answer: it goes to the orders service, and is stored
// once it is known that that has taken it, in the place that the log has held for it. It takes one, so an answer of
// which nothing was heard goes again, with its id, before another one does.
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
  void setCurrent(const Friend& customer, const Order& order);
  bool hasCurrent(const Friend& customer) const { return current_.value(customer.uid) != nullptr; }
  void getFcdjjOrderInfo(const Order& order, const Reply<OrdersGetResp>& reply);

  // These answer the customer's current order. The card and the picture are those that the body names, if any.
  // `delivered` hears of this answer also when a later one brought to light that the customer has it.
  void startQiangDan(const QString& body, const Contact& customer, const std::shared_ptr<BaseChatVo>& card,
                     const std::shared_ptr<ImageUploadData>& picture, const Reply<Nothing>& reply,
                     const std::function<void()>& delivered);
  // Gives the voice of the stored message, whose file is the caller's to upload.
  void startVoiceQiangDan(const QString& md5, qint64 durationMs, const Contact& customer,
                          const Reply<std::shared_ptr<MsgVoiceData>>& reply);

 private:
  static constexpr int NOT_TAKEN = ResultCode::FAIL_OTHER_SERVER;
  static constexpr qint64 PATIENCE_MS = 5000;
  struct Watch {
    ChangeWatchPtr change;
    Timer patience;
  };

  void nameStoredOrders();
  void settleUnheard();
  void recvFangchanRequirementMessage(const SocketDataAgent& agent);
  // Why this order takes no answer now; nothing when it does.
  static std::optional<QiangdanStatus> obstacle(const DJJData& order);
  void defineAnswer();
  void answer(const OrderAnswer& answer, const Reply<TakenAnswer>& reply);
  void make(const OrderAnswer& answer, const Order& order, const Reply<TakenAnswer>& reply);
  void answerEnded(const OrderAnswer& answer, const ChangeEnd& end, const Reply<TakenAnswer>& reply);
  void rush(const OrderAnswer& answer, bool isRepeated, const Reply<TakenAnswer>& reply);
  // The last answer to an order while nothing was heard of it, also after a restart.
  void keepUnheard(const OrderAnswer& answer);
  void textCameBack(const QString& oid, const QString& msgid);
  void holdPlace(const OrderAnswer& answer, const QString& customer);
  std::optional<OrderAnswer> unheard(const OrderAnswer& next) const;
  void forgetUnheard(const QString& oid);
  void drop(const OrderAnswer& answer);
  // As the open window knows it.
  Order watched(const OrderAnswer& answer, const Order& order) const;
  void report(const char* key, const QString& oid, std::optional<int> discount = {}) const;

  LineCalls line_;
  QHash<QString, Order> current_;       // by the customer's uid
  std::map<QString, Watch> answering_;  // by the order's id
  std::map<QString, OrderAnswer> unheard_;
  Subscription userGone_;
};

}  // namespace velmora
