#pragma once

#include <any>
#include <vector>

namespace velmora {

// The argument of every callback of the IM client: an answer, a notification or a report about the connection.
struct SocketDataAgent {
  enum : int { ONLINE = 1, OFFLINE = 2 };

  int code = -1;               // the server's result code, or a SocketErrorCode
  int type = ONLINE;           // ONLINE: received directly; OFFLINE: from the server's store of missed messages
  std::any content;            // the answer or notification, such as a UserLoginResp; empty if there is none
  std::vector<std::any> args;  // the extra arguments that the caller gave with the request

  // Returns the content as an Item; null if it is of another type or empty.
  template <class Item>
  const Item* as() const {
    return std::any_cast<Item>(&content);
  }
};

}  // namespace velmora
