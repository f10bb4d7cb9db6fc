/*
 * Copies a protobuf answer into a plain item, member by member. The getters return the protobuf
 * default for a field that was not sent, so callers cannot tell such a field from one sent with
 * that value.
 */
#include "imsocket/sign/SignUtil.h"

namespace velmora {

GetStateResp SignUtil::getStat(const proto::sign::CGetStateResp& message) {
  GetStateResp item;
  item.sign_day_count = message.sign_day_count();
  item.visit_count = message.visit_count();
  item.signed_vilage_id = {message.signed_vilage_id().begin(), message.signed_vilage_id().end()};
  item.remain_sign_count = message.remain_sign_count();
  item.is_interrupt = message.is_interrupt();
  item.is_award = message.is_award();
  item.day = message.day();
  return item;
}

}  // namespace velmora
