#pragma once

#include "chat/talk/ChatRequests.h"
#include "runtime/Clock.h"

namespace velmora {

class ChatView;
class UiyFKZJChatVo;

// Answers what a chat window was opened from: it puts the partner's visits and wishes into the conversation as notes,
// and sends the posts that belong to them.
class ChatOpeners : public Owner {
 public:
  explicit ChatOpeners(ChatView& window) : window_(window) {}

  // Once the history is in the window's list.
  void open(const ChatViewInfo& info, bool isFirstChat);
  // A message of the merchant's is new in the list.
  void merchantWrote(const MsgItem& message);
  // The button of a footprint was tapped.
  void quickAnswer(const std::shared_ptr<MsgItem>& footprint);

 private:
  void showNote(const std::shared_ptr<BaseChatVo>& card);
  void showFootprints(const ChatViewInfo::Footprints& visits);
  void answerRecommendation(const ChatViewInfo::Recommendation& wish);
  void showSelectedCustomer(const ChatViewInfo::SelectedCustomer& customer);
  void askAboutCar(const ChatViewInfo::Car& car);
  void answerFootprints(const MsgItem& answer);
  UpdateMessageVo answered(const std::shared_ptr<MsgItem>& footprint) const;

  ChatView& window_;
  QString lastVisited_;           // the post; empty when the window was opened without visits
  int quickAnswers_ = 0;          // whose cards are on their way
  bool awaitsFirstWord_ = false;  // to a selected customer
  Timer closingTip_;
};

}  // namespace velmora
