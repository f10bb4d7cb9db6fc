#pragma once

#include "chat/talk/ChatRequests.h"
#include "runtime/Clock.h"

namespace velmora {

class ChatView;
class UiyFKZJChatVo;

// Adds to an opened chat what has led to it: for example, a note that the customer has viewed a post, or the listing
// that the merchant has chosen for the customer.
class ChatOpeners : public CallbackOwner {
 public:
  explicit ChatOpeners(ChatView& window) : window_(window) {}

  // Adds notes about the occasion of the chat, which `info` describes. Also sends the messages that belong to it, such
  // as the chosen listing. So call it only once, when the stored messages are in the window's list.
  void open(const ChatViewInfo& info, bool isFirstChat);
  // Call it when a message of the merchant's has been added to the list.
  void merchantWrote(const MsgItem& message);
  // Call it when the button of a footprint was tapped. Sends a card of the post that the customer viewed.
  void quickAnswer(const std::shared_ptr<MsgItem>& footprint);
  // Call it when the server has received a message of the merchant's, which is at index `place` of the list. Marks the
  // footprints (notes about visits) above the message as answered.
  void answered(int place);

 private:
  void showNote(const std::shared_ptr<BaseChatVo>& card, qint64 time = 0);
  void answerRecommendation(const ChatViewInfo::Recommendation& wish);
  void showSelectedCustomer(const ChatViewInfo::SelectedCustomer& customer);
  void askAboutCar(const ChatViewInfo::Car& car);

  ChatView& window_;
  bool awaitsFirstWord_ = false;  // whether to report the next text or card as the first to a selected customer
  Timer closingTip_;
};

}  // namespace velmora
