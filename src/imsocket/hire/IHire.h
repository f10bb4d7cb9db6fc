#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/hire/HireItems.h"

namespace velmora {

// The "hire" service: commands for the recruitment web server, and the offer of free résumés. The code of a command
// tells of the relay only: how the command itself went stands in the answer's data.
class IHire : public Service {
 public:
  Operation<HireHttpRequestReq, HireHttpRequestResp> hireHttpRequestReq{this, "http_request", "CHireHttpRequestReq",
                                                                        "CHireHttpRequestResp"};
  Operation<HireGetResumeFreeCountReq, HireGetResumeFreeCountResp> getResumeFreeCount{
      this, "getresumefreecount", "CHireGetResumeFreeCountReq", "CHireGetResumeFreeCountResp"};
  Operation<HireGetResumeFreeReq, HireGetResumeFreeResp> getResumeFree{this, "getresumefree", "CHireGetResumeFreeReq",
                                                                       "CHireGetResumeFreeResp"};

 protected:
  using Service::Service;
};

class HireManager : public IHire {
 public:
  static constexpr char CMD[] = "hire";

  HireManager();
};

}  // namespace velmora
