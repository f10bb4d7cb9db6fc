#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/sign/ISign.h"

namespace velmora {

// The client of the "sign" service. It keeps nothing.
class SignManager : public ServiceClient, public ISign {
 public:
  static constexpr char CMD[] = "sign";

  void getState(const GetStateReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora
