#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/statis/StatisItems.h"

namespace velmora {

// The "statis" service: what the team has to say to the merchants of a trade.
class Istatis : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // Answered with a StatisVelmoraQueryResp.
  virtual void queryStatisVelmora(const StatisVelmoraQueryReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
