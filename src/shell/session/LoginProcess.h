#pragma once

#include "shell/session/LoginDispose.h"

namespace velmora {

// One attempt at the IM server: connect, log in, and ask who we are. Make a new one for each attempt; dropping it is
// the way to hear nothing more of it.
class LoginProcess {
 public:
  // Answers once, with the user. The code of a failure is an APIErrorCode.
  void login(const UserLoginData& data, const Reply<QueryUserInfo>& reply);

 private:
  void checkSelf(const QString& uid);
  void finish(const Outcome<QueryUserInfo>& user);

  LoginDispose login_;
  LineCalls line_;
  Reply<QueryUserInfo> reply_;
};

}  // namespace velmora
