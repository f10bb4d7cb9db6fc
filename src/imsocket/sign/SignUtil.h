#pragma once

#include "imsocket/sign/SignItems.h"
#include "sign/Sign.pb.h"

namespace velmora {

// Turns the messages of the "sign" service into the items that callers see.
class SignUtil {
 public:
  static GetStateResp getStat(const proto::sign::CGetStateResp& message);
};

}  // namespace velmora
