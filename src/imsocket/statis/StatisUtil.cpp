/*
 * Converts a protobuf answer, passing on whether its text was present at all.
 */
#include "imsocket/statis/StatisUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {

StatisVelmoraQueryResp StatisUtil::statisVelmoraQuery(const proto::statis::CStatisVelmoraQueryResp& message) {
  return {{}, textOf(message.has_data(), message.data())};
}

}  // namespace velmora
