#pragma once

#include "imsocket/statis/StatisItems.h"
#include "statis/Statis.pb.h"

namespace velmora {

// Turns the messages of the "statis" service into the items that callers see.
class StatisUtil {
 public:
  static StatisVelmoraQueryResp statisVelmoraQuery(const proto::statis::CStatisVelmoraQueryResp& message);
};

}  // namespace velmora
