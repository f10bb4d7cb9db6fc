#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/orders/OrdersItems.h"

namespace velmora {

// The "orders" service: customers say what house they look for, and brokers rush to answer.
class IOrders : public Service {
 public:
  // Its listeners hear an OrdersReleaseNotify.
  static constexpr char D_RELEASE_NOTIFY[] = "release_notify";

  // Its code may be one of OrdersRushCode.
  Operation<OrdersRushReq> rushOrderReq{this, "rush", "COrdersRushReq"};
  Operation<OrdersGetReq, OrdersGetResp> getOrderReq{this, "get", "COrdersRushReq", "COrdersGetResp"};

 protected:
  using Service::Service;
};

class OrdersManager : public IOrders {
 public:
  static constexpr char CMD[] = "orders";

  OrdersManager();
};

}  // namespace velmora
