#pragma once

#include "chat/cards/ActionQueue.h"
#include "chat/talk/ChatRequests.h"
#include "services/calls/WebCalls.h"

namespace velmora {

class ChatModel;

// Makes cards of posts and sends them. What a card says comes from the web server whenever it comes; all the same,
// cards and the messages that are to follow them go out in the order in which they were asked for, and they go on when
// the window closes. The merchant is told of a post that cannot be fetched.
class PostCardSender : public Owner {
 public:
  explicit PostCardSender(ChatModel& chat) : chat_(chat) {}

  void sendCard(const PostCardVo& request, const Reply<Nothing>& reply);
  void sendInTurn(const std::shared_ptr<SendMessageVo>& message, const Reply<Nothing>& reply);

 private:
  void cardSent(const PostCardVo& request, const BaseChatVo& card);

  ChatModel& chat_;
  WebCalls web_;
  ActionQueue queue_;
};

}  // namespace velmora
