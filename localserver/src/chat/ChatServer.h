#pragma once

#include "localserver/chat/Customers.h"

namespace localserver {

// The services by which two people talk to each other. The class Groups has the service for chat groups.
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
