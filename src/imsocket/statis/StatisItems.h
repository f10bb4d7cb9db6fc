#pragma once

#include "imsocket/client/ServerReqBase.h"

namespace velmora {

// What callers ask the "statis" service, and what they hear.

struct StatisVelmoraQueryReq : ServerReqBase {
  quint32 type = 0;
  quint32 industry_id = 0;  // BaseIdentityChooseType
};

struct StatisVelmoraQueryResp : ServerRespBase {
  QString data;  // one notice of the team, JSON
};

}  // namespace velmora
