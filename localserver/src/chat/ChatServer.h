#pragma once

#include "localserver/chat/Customers.h"

namespace localserver {

// Everything by which people talk to each other, in one piece.
class ChatServer {
 public:
  explicit ChatServer(World& world);

  Mailbox mailbox;
  FriendService friends;
  MsgService messages;
  PeerServices peers;
  Voices voices;
  Customers customers;
};

}  // namespace localserver
