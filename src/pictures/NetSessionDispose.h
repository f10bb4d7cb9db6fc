#pragma once

#include "imsocket/SocketDataAgent.h"

namespace velmora {

// Asks the IM server for the ticket that opens the picture server.
struct NetSessionDispose {
  // APIErrorCode::SUCCESS with a UserGetSessionResp, or APIErrorCode::FAIL. Nothing answers while there is no session
  // with the IM server.
  using Callback = std::function<void(int code, const SocketDataAgent& agent)>;

  static void check(Callback callback);
};

}  // namespace velmora
