/*
 * Copies the protocol messages of the "orders" service into items, by position, so the values must
 * follow the field order in OrdersItems.h.
 */
#include "imsocket/orders/OrderUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {

using namespace proto::orders;

OrdersGetResp OrderUtil::getOrdersResp(const COrdersGetResp& message) {
  // The empty braces stand for the base ServerRespBase.
  return {{}, message.interval(), message.rest(), message.num(), message.sum(), message.state()};
}

OrdersReleaseNotify OrderUtil::release_notify(const COrdersReleaseNotify& message) {
  return {textOf(message.has_oid(), message.oid()), textOf(message.has_msg_data(), message.msg_data()),
          idOf(message.has_release_uid(), message.release_uid()), message.distance()};
}

}  // namespace velmora
