#pragma once

#include "events/ChatListEvent.h"
#include "model/Chat.h"

namespace velmora {

// A feed of the message hub, for every list that shows its row: its sign, and what a tap asks of the hub.
struct MessageFeed {
  int type;
  const char* icon;
  const Request<>& open;

  // Null for a row that is no feed.
  static const MessageFeed* of(int type);
  // The sign of a chat for such a row.
  static const char* iconOf(int type);
};

}  // namespace velmora
