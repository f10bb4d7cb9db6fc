#pragma once

#include "imsocket/vip/VipItems.h"
#include "vip/Vip.pb.h"

namespace velmora {

// Turns the messages of the "vip" service into the items that callers see.
class VipUtil {
 public:
  static GetVipInfoResp vipGetVipInfo(const proto::vip::CGetVipInfoResp& message);
  static VipGetIssueInfoResp vipGetIssusInfo(const proto::vip::CVipGetIssueInfoResp& message);
  static GetRecommendCountResp GetRecommendCount(const proto::vip::CGetRecommendCountResp& message);
};

}  // namespace velmora
