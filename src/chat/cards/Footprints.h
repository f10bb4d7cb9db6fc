#pragma once

#include "chat/talk/ChatRequests.h"

namespace velmora {

class ChatModel;

// The notes in a conversation that tell which of the merchant's posts its customer has looked at. There is one for each
// post, ever, and it is answered once the server has a later word of the merchant's. The log knows both: a window shows
// its newest lines alone.
class Footprints {
 public:
  explicit Footprints(ChatModel& chat) : chat_(chat) {}

  // A chat has opened from these visits, or from none.
  void chatOpened(const FootprintsVo& chat);
  // The server has this message to him. The post that he visited last follows the first one by itself, unless he has
  // it.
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
  QHash<QString, Visit> last_;  // by the customer's uid, until it was followed
  QSet<QString> answered_;      // uids of those who have no open note
};

}  // namespace velmora
