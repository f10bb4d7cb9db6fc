#pragma once

#include "chat/message/DJJData.h"
#include "chat/message/MsgItem.h"
#include "runtime/CallbackOwner.h"
#include "runtime/Clock.h"

namespace velmora {

class ChatView;
struct OrdersGetResp;

// Follows a customer's order for a home in the chat window: shows how much time is left to answer it, and the result of
// an answer. This ends when the customer writes something else.
class OrderWatch : public CallbackOwner {
 public:
  explicit OrderWatch(ChatView& window) : window_(window) {}

  void scanHistory();
  // Call it when a new message was added at the end of the window's list. Do not call it for a late message that was
  // inserted above newer ones.
  void messageCame(int index);
  bool hasOrder() const { return djjData != nullptr; }
  // Whether the merchant can offer a discount with a listing. If the customer has a current order, this is no longer
  // possible once the merchant has answered it, or it has expired.
  bool takesDiscount() const { return !djjData || djjData->status == DJJData::STATUS_NO_AUSWER; }
  // Call it when the chat window closes. The order stays current for HouseOrders, so that messages which are still
  // being sent reach the customer as answers to it.
  void stop();

 private:
  void follow(const std::shared_ptr<MsgItem>& message, DJJData::Status status);
  void customerWrote(int messagesBefore);
  void askState();
  void showState(const OrdersGetResp& state);
  void showOpen(int restSeconds);
  void showOutcome(const QiangdanStatus& outcome);
  void setCountDown(int seconds);

  ChatView& window_;
  std::shared_ptr<DJJData> djjData;              // null without a current order
  std::shared_ptr<MsgItem> currentFCDJJMsgItem;  // the message of the latest order
  Timer countDown_;
};

}  // namespace velmora
