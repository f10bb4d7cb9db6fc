#pragma once

#include "chat/talk/ChatRequests.h"
#include "runtime/Clock.h"

namespace velmora {

class ChatView;
class UiyFKZJChatVo;

// Answers what a chat window was opened from: it puts the partner's visits and wishes into the conversation as notes,
// and sends the posts that belong to them.
class ChatOpeners : public CallbackOwner {
 public:
  explicit ChatOpeners(ChatView& window) : window_(window) {}

  // Once the history is in the window's list.
  void open(const ChatViewInfo& info, bool isFirstChat);
  // A message of the merchant's is new in the list.
  void merchantWrote(const MsgItem& message);
  // The button of a footprint was tapped.
  void quickAnswer(const std::shared_ptr<MsgItem>& footprint);
  // The server has what the merchant wrote at this place of the list. It answers the footprints above.
  void answered(int place);

 private:
  void showNote(const std::shared_ptr<BaseChatVo>& card, qint64 time = 0);
  void answerRecommendation(const ChatViewInfo::Recommendation& wish);
  void showSelectedCustomer(const ChatViewInfo::SelectedCustomer& customer);
  void askAboutCar(const ChatViewInfo::Car& car);

  ChatView& window_;
  bool awaitsFirstWord_ = false;  // to a selected customer
  Timer closingTip_;
};

}  // namespace velmora
