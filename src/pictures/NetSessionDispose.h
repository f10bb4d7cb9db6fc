#pragma once

#include "imsocket/user/SessionItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Asks the IM server for the ticket that opens the picture server.
struct NetSessionDispose {
  static void check(LineCalls& line, const Reply<UserGetSessionResp>& reply);
};

}  // namespace velmora
