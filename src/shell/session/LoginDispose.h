#pragma once

#include "contacts/Disposers.h"
#include "shell/session/UserLoginData.h"

namespace velmora {

// Connects and logs in, without a retry. Fails with CONNECT_FAIL if there is no connection, else with LOGIN_FAIL. With
// LOGIN_FAIL, serverCode is the server's code, or SEND_DATA_TIMEOUT if no answer came.
class LoginDispose : public CallbackOwner {
 public:
  void login(const UserLoginData& data, const Reply<UserLoginResp>& reply);

 private:
  void sendLogin(const UserLoginData& data, const Reply<UserLoginResp>& reply);

  Reply<UserLoginResp> reply_;
  LineCalls line_;
};

}  // namespace velmora
