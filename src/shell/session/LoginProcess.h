#pragma once

#include "runtime/Owner.h"
#include "shell/session/LoginDispose.h"

namespace velmora {

// One attempt at the IM server: connect, log in, and ask who we are. Make a new one for each attempt; dropping it is
// the way to hear nothing more of it.
class LoginProcess : public Owner {
 public:
  // Hears an APIErrorCode once, with a UserQueryResp of the user on success.
  void login(const UserLoginData& data, DisposeCallback callback);

 private:
  void checkSelf(const QString& uid);
  void finish(int code, const SocketDataAgent& agent);

  DisposeCallback callback_;
  bool running_ = false;
};

}  // namespace velmora
