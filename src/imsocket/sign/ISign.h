#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/sign/SignItems.h"

namespace velmora {

// The "sign" service: real-estate brokers who check in at residential communities.
class ISign : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // Answered with a GetStateResp.
  virtual void getState(const GetStateReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
