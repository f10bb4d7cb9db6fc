#pragma once

#include "chat/talk/ChatRequests.h"
#include "services/calls/WebCalls.h"

namespace velmora {

class ChatModel;

// Sends posts to a chat partner as cards. The content of a card is first fetched from the web server. The card is also
// sent if the merchant closes the chat meanwhile.
class PostCardSender : public CallbackOwner {
 public:
  // Pause after a card before the next message about it appears: the merchant's text, which is sent separately, or the
  // tip to go on chatting with a recommended customer.
  static constexpr qint64 PAUSE_MS = 200;
  static constexpr qint64 WORDS_MS = 5000;

  explicit PostCardSender(ChatModel& chat) : chat_(chat) {}

  void sendCard(const PostCardVo& request, const Reply<Nothing>& reply);
  // Sends a message. If the merchant has just picked a post, the message waits until the card of the post is sent or
  // has failed, but not longer than WORDS_MS.
  void sendMessage(const std::shared_ptr<SendMessageVo>& message, const Reply<Nothing>& reply);
  // Whether a card is being sent that makes a further card about the customer's visit to this post unnecessary. That is
  // any card of this post. It is also a card that answers a visit to another post, since one answer is enough for all
  // visits.
  bool answersVisit(const Friend& customer, const QString& postID) const;

 private:
  using Message = std::shared_ptr<SendMessageVo>;
  struct Card {
    PostCardVo request;
    std::vector<Reply<Nothing>> replies = {};
    std::vector<std::function<void()>> thens = {};
    std::vector<Message> words = {};  // the merchant's texts that wait for the card
    bool isFetched = false;
  };
  using CardPtr = std::shared_ptr<Card>;

  CardPtr find(const PostCardVo& request) const;
  void fetch(const CardPtr& card);
  void send(const CardPtr& card, const Message& message);
  void fail(const CardPtr& card, const Failure& failure, const QString& words);
  void end(const CardPtr& card, const Outcome<Nothing>& outcome);
  void letWordsGo(const CardPtr& card);
  // Stores the text that belongs to the card, and returns the function to call with the result of sending the card.
  // That function sends the text or, if the card has failed, marks the text as unsent. If the text cannot be stored, it
  // returns to the input field at once, and is not sent.
  Reply<Nothing> followUp(const PostCardVo& request, const Reply<Nothing>& reply);

  ChatModel& chat_;
  WebCalls web_;
  std::vector<CardPtr> underWay_;
  // The card that the merchant has just picked for a customer, by the customer's uid. Texts that the merchant writes to
  // the customer wait until letWordsGo() removes the card and sends them.
  QHash<QString, CardPtr> picked_;
};

}  // namespace velmora
