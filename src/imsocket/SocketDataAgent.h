#pragma once

#include <any>
#include <vector>

namespace velmora {

// What every answer, notification and connection report of the IM client carries.
struct SocketDataAgent {
  enum : int { ONLINE = 1, OFFLINE = 2 };

  int code = -1;               // the server's result code, or a SocketErrorCode
  int type = ONLINE;           // live over the socket, or fetched from the server's offline store
  std::any content;            // the decoded item of the service; empty when there is none
  std::vector<std::any> args;  // the caller's extra arguments, as they were

  // The content as this type; null when it is something else.
  template <class Item>
  const Item* as() const {
    return std::any_cast<Item>(&content);
  }
};

}  // namespace velmora
