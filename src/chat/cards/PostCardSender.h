#pragma once

#include "chat/talk/ChatRequests.h"
#include "services/calls/WebCalls.h"

namespace velmora {

class ChatModel;

// Makes cards of posts and sends them. What a card says comes from the web server, and the card goes out as soon as it
// is there, also when the window has closed. What says that it has gone, or speaks of it, follows once the IM server
// has it. The merchant is told of a post that cannot be fetched.
class PostCardSender : public CallbackOwner {
 public:
  static constexpr qint64 PAUSE_MS = 200;  // between a card, its words and what closes a recommendation
  static constexpr qint64 WORDS_MS = 5000;

  explicit PostCardSender(ChatModel& chat) : chat_(chat) {}

  void sendCard(const PostCardVo& request, const Reply<Nothing>& reply);
  // Goes out at once, but for what he writes right after a card that he has picked: that follows the card, or goes
  // without it after WORDS_MS.
  void sendMessage(const std::shared_ptr<SendMessageVo>& message, const Reply<Nothing>& reply);
  // Whether a card is on its way to him that answers this visit: its post, or the answer to another visit.
  bool answersVisit(const Friend& customer, const QString& postID) const;

 private:
  using Message = std::shared_ptr<SendMessageVo>;
  struct Card {
    PostCardVo request;
    std::vector<Reply<Nothing>> replies = {};
    std::vector<std::function<void()>> thens = {};
    std::vector<Message> words = {};  // that he has written right after it
    bool isFetched = false;
  };
  using CardPtr = std::shared_ptr<Card>;

  CardPtr find(const PostCardVo& request) const;
  void fetch(const CardPtr& card);
  void send(const CardPtr& card, const Message& message);
  void fail(const CardPtr& card, const Failure& failure, const QString& words);
  void end(const CardPtr& card, const Outcome<Nothing>& outcome);
  void letWordsGo(const CardPtr& card);
  // The words about a card.
  Reply<Nothing> followUp(const PostCardVo& request, const Reply<Nothing>& reply);

  ChatModel& chat_;
  WebCalls web_;
  std::vector<CardPtr> underWay_;
  QHash<QString, CardPtr> picked_;  // by the customer's uid: the last one, while his words wait for it
};

}  // namespace velmora
