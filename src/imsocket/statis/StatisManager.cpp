#include "imsocket/statis/Istatis.h"
#include "statis/Statis.pb.h"

namespace velmora {

// CMD is static, so it can be passed to the base before this object's own members exist.
StatisManager::StatisManager() : Istatis(CMD, {proto::statis::CStatisQueryReq::descriptor()}) {}

}  // namespace velmora
