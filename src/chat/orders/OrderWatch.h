#pragma once

#include "chat/message/DJJData.h"
#include "chat/message/MsgItem.h"
#include "runtime/CallbackOwner.h"
#include "runtime/Clock.h"

namespace velmora {

class ChatView;
struct OrdersGetResp;

// Follows the house-requirement order of a chat window. An order is current from its message until its customer writes
// something else. Meanwhile this asks how it stands, counts its time down and tells what came of each answer.
class OrderWatch : public CallbackOwner {
 public:
  explicit OrderWatch(ChatView& window) : window_(window) {}

  void scanHistory();
  // The message at this place of the window's list is new.
  void messageCame(int index);
  bool hasOrder() const { return djjData != nullptr; }
  // Whether a card may still bring a discount.
  bool takesDiscount() const { return !djjData || djjData->status == DJJData::STATUS_NO_AUSWER; }
  // The window is left. What is on its way still answers the order.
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
  std::shared_ptr<MsgItem> currentFCDJJMsgItem;  // its message
  Timer countDown_;
};

}  // namespace velmora
