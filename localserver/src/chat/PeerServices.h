#pragma once

#include "localserver/chat/Mailbox.h"
#include "localserver/people/UserService.h"

namespace localserver {

// Passes on what users send each other besides chat messages: visits and recommended posts ("web"), calls to each other
// ("media") and files ("file").
class PeerServices {
 public:
  PeerServices(IMServer& server, UserService& users, Mailbox& mailbox);

  // Tells a merchant that somebody has looked at one of the merchant's posts on the site, `secondsAgo` seconds ago. If
  // that was today, also counts the visit on the desk, the merchant's first tab.
  void visit(quint64 visitor, quint64 merchant, const Post& post, const QString& url, qint64 secondsAgo = 0);
  // Called when a merchant has recommended a post to a customer. The data is XML.
  std::function<void(quint64 customer, quint64 merchant, const QString& data)> onRecommended;

 private:
  void serveWeb();
  void serveMedia();
  void serveFiles();
  // Returns success if `from` is the logged-in user, and `to` another user whom the server knows; else an error code.
  quint32 check(const IMSession& session, quint64 from, quint64 to);

  IMServer& server_;
  UserService& users_;
  Mailbox& mailbox_;
  std::map<std::string, std::pair<quint64, quint64>> calls_;  // by session: the caller and the person called
};

}  // namespace localserver
