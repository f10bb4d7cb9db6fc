#pragma once

#include "imsocket/orders/OrdersItems.h"
#include "orders/Orders.pb.h"

namespace velmora {

// Turns the messages of the "orders" service into the items that callers see.
class OrderUtil {
 public:
  static OrdersGetResp getOrdersResp(const proto::orders::COrdersGetResp& message);
  static OrdersReleaseNotify release_notify(const proto::orders::COrdersReleaseNotify& message);
};

}  // namespace velmora
