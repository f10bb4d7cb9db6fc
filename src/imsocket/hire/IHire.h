#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/hire/HireItems.h"

namespace velmora {

// The "hire" service: passes requests on to the recruitment web server, and tells what a recruiter gets free of charge.
// After a request to the web server, the result code SUCCESS only says that the web server has answered. Whether the
// request succeeded is in the answer's data.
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
