#pragma once

#include "imsocket/user/SessionItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Requests a ticket from the IM server. Without such a ticket, the picture server accepts no pictures for other users.
struct NetSessionDispose {
  static void check(LineCalls& line, const Reply<UserGetSessionResp>& reply);
};

}  // namespace velmora
