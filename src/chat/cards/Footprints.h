#pragma once

#include "chat/talk/ChatRequests.h"

namespace velmora {

class ChatModel;

// Adds footprints to a conversation: notes of the app that the customer has viewed a post of the merchant's. There is
// one for each post, and it counts as answered once the server has a later message of the merchant's. The message log
// shows which footprints there are, and which are answered. A chat window does not, because it contains only the newest
// messages.
class Footprints {
 public:
  explicit Footprints(ChatModel& chat) : chat_(chat) {}

  // Call it whenever a chat has been opened, even if `chat` contains no visits. Adds a footprint for each viewed post
  // in `chat` that has none yet.
  void chatOpened(const FootprintsVo& chat);
  // Call it when the server has received a message from the merchant. Marks the customer's earlier footprints as
  // answered. If any were open, usually also sends a card of the post that the customer viewed last, but not if they
  // have one already, or have a current house order.
  void delivered(const QString& uid, const QString& msgid);

 private:
  using Contact = std::shared_ptr<Friend>;

  bool answerNotes(const QString& uid, const QString& msgid);
  bool hasCard(const Friend& customer, const QString& postID, const QString& word) const;

  ChatModel& chat_;
  struct Visit {
    Contact customer;
    QString postID;
  };
  // The post that a customer has viewed last, by the customer's uid. The merchant's answer removes the entry, and
  // usually sends a card of the post. Only chats opened from the list of visitors or of messages have an entry.
  QHash<QString, Visit> last_;
  QSet<QString> answered_;  // uids of customers whose footprints are all answered
};

}  // namespace velmora
