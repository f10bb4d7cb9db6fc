#pragma once

#include "localserver/chat/Mailbox.h"
#include "localserver/people/UserService.h"

namespace localserver {

// The "web", "media" and "file" services of the IM server: what one user tells another beside chat messages. Each goes
// out under the name of whoever is logged in.
class PeerServices {
 public:
  PeerServices(IMServer& server, UserService& users, Mailbox& mailbox);

  // Somebody looks at a merchant's post on the site, or did so many seconds ago. His desk counts those of today.
  void visit(quint64 visitor, quint64 merchant, const Post& post, const QString& url, qint64 secondsAgo = 0);
  // A merchant recommended a post to a customer. The data is XML.
  std::function<void(quint64 customer, quint64 merchant, const QString& data)> onRecommended;

 private:
  void serveWeb();
  void serveMedia();
  void serveFiles();
  // Whether the user may speak to the other one as this sender.
  quint32 check(const IMSession& session, quint64 from, quint64 to);

  IMServer& server_;
  UserService& users_;
  Mailbox& mailbox_;
  std::map<std::string, std::pair<quint64, quint64>> calls_;  // by session: who asked whom for a connection
};

}  // namespace localserver
