#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/life/LifeItems.h"

namespace velmora {

// The "life" service: the profile of a shop for everyday services, such as cleaning or moving house. No screen uses it
// yet.
class ILife : public Service {
 public:
  Operation<LifeApplyReq> apply{this, "apply", "CLifeApplyReq"};
  Operation<LifeGetInfoReq, LifeGetInfoResp> getInfo{this, "get_info", "CLifeGetInfoReq", "CLifeGetInfoResp"};
  Operation<LifeSetInfoReq> setInfo{this, "set_info", "CLifeSetInfoReq"};
  Operation<LifeStatisReq, LifeStatisResp> statis{this, "statis", "CLifeStatisReq", "CLifeStatisResp"};
  Operation<LifeCheckReq, LifeCheckResp> check{this, "check", "CLifeCheckReq", "CLifeCheckResp"};

 protected:
  using Service::Service;
};

class LifeManager : public ILife {
 public:
  static constexpr char CMD[] = "life";

  LifeManager();
};

}  // namespace velmora
