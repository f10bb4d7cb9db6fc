#pragma once

#include "chat/cards/ActionQueue.h"
#include "chat/talk/ChatRequests.h"
#include "services/calls/WebCalls.h"

namespace velmora {

class ChatModel;

// Makes cards of posts and sends them. What a card says comes from the web server whenever it comes; all the same,
// cards and the messages that are to follow them go out in the order in which they were asked for, and they go on when
// the window closes. The merchant is told of a post that cannot be fetched. What says that a card has gone comes once
// the IM server has it.
class PostCardSender : public Owner {
 public:
  explicit PostCardSender(ChatModel& chat) : chat_(chat) {}

  static constexpr qint64 LINE_MS = 5000;  // so long does what follows wait for the line about the card's discount

  void sendCard(const PostCardVo& request, const Reply<Nothing>& reply);
  // Behind the last card that he has sent to the same partner, if that is still on its way, and behind the words that
  // wait for their turn.
  void sendMessage(const std::shared_ptr<SendMessageVo>& message, const Reply<Nothing>& reply);
  // Whether a card is on its way to him that answers this visit: its post, or the answer to another visit.
  bool answersVisit(const Friend& customer, const QString& postID) const;

 private:
  struct Card {
    PostCardVo request;
    std::vector<Reply<Nothing>> replies;
    bool isDropped = false, isStored = false;
    QString place = {};  // in the log, until its message is there
    std::optional<Outcome<Nothing>> outcome = {};
  };
  using CardPtr = std::shared_ptr<Card>;

  void send(const CardPtr& card, const std::shared_ptr<SendMessageVo>& message, const std::function<void()>& ended);
  void end(const CardPtr& card, const Outcome<Nothing>& outcome);
  void releasePlace(Card& card);

  ChatModel& chat_;
  WebCalls web_;
  ActionQueue queue_;
  std::vector<CardPtr> underWay_;  // the last wish last
  QStringList waiting_;            // to whom words are in the queue
  Timer patience_;
};

}  // namespace velmora
