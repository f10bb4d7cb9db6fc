#pragma once

#include "imsocket/client/ServerReqBase.h"
#include "model/VipInfo.h"

namespace velmora {

// Memberships and desk counts: what callers ask the "vip" service, and what they hear.

struct GetVipInfoReq : ServerReqBase {};

struct GetVipInfoResp : ServerRespBase {
  std::vector<VipInfo> vipInfos;
  QString company;
};

struct VipGetIssueInfoReq : ServerReqBase {};

struct VipGetIssueInfoResp : ServerRespBase {
  int yesterdayAddCount = 0;  // posts
  int yesterdayVisitCount = 0;
};

struct GetRecommendCountReq : ServerReqBase {};

struct GetRecommendCountResp : ServerRespBase {
  int remind_count = 0;     // visits
  int recommend_count = 0;  // customers
};

}  // namespace velmora
