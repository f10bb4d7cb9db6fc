#pragma once

#include "contacts/Disposers.h"
#include "shell/session/UserLoginData.h"

namespace velmora {

// Connects and logs in. CONNECT_FAIL, or LOGIN_FAIL with the server's reason in the answer.
struct LoginDispose {
  static void login(const UserLoginData& data, DisposeCallback callback);
};

}  // namespace velmora
