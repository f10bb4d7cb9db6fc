#pragma once

#include "hire/Hire.pb.h"
#include "imsocket/hire/HireItems.h"

namespace velmora {

// Turns the messages of the "hire" service into the items that callers see.
class HireUtil {
 public:
  static HireHttpRequestResp httpRequest(const proto::hire::CHireHttpRequestResp& message);
  static HireGetResumeFreeCountResp getResumeFreeCount(const proto::hire::CHireGetResumeFreeCountResp& message);
  static HireGetResumeFreeResp getResumeFree(const proto::hire::CHireGetResumeFreeResp& message);
};

}  // namespace velmora
