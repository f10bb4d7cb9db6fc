#pragma once

#include "localserver/chat/Customers.h"

namespace localserver {

// Everything by which people talk to each other, in one piece:
//
//   IMServer im; WebSessions sessions; UserService users(im, sessions); WebServices web(sessions);
//   ChatServer chat(im, users, web);
//   chat.customers.pace = Pace::silent();
class ChatServer {
 public:
  ChatServer(IMServer& im, UserService& users, WebServices& web)
      : mailbox(im),
        friends(im, users, mailbox),
        messages(im, users, friends, mailbox),
        peers(im, users, mailbox),
        voices(web.http),
        customers(users, friends, messages, peers, web, voices, mailbox) {}

  Mailbox mailbox;
  FriendService friends;
  MsgService messages;
  PeerServices peers;
  Voices voices;
  Customers customers;
};

}  // namespace localserver
