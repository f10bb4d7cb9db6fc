#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/statis/Istatis.h"

namespace velmora {

// The client of the "statis" service. It keeps nothing.
class StatisManager : public ServiceClient, public Istatis {
 public:
  static constexpr char CMD[] = "statis";

  void queryStatisVelmora(const StatisVelmoraQueryReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora
