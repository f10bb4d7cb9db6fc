#pragma once

#include "contacts/Disposers.h"
#include "shell/session/UserLoginData.h"

namespace velmora {

// Connects and logs in, once. It fails with CONNECT_FAIL, or with LOGIN_FAIL and the server's reason as its code.
class LoginDispose : public CallbackOwner {
 public:
  void login(const UserLoginData& data, const Reply<UserLoginResp>& reply);

 private:
  void sendLogin(const UserLoginData& data, const Reply<UserLoginResp>& reply);

  Reply<UserLoginResp> reply_;
  LineCalls line_;
};

}  // namespace velmora
