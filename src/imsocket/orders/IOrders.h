#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/orders/OrdersItems.h"

namespace velmora {

// The "orders" service: a customer publishes an order, which describes the house they look for, and brokers answer it.
class IOrders : public Service {
 public:
  // An event for addListener(). Its content is an OrdersReleaseNotify.
  static constexpr char D_RELEASE_NOTIFY[] = "release_notify";

  // Answers an order. The result code may be one of OrdersRushCode. If the same answer is sent twice, the second is
  // refused with REPEATED, although the customer has it.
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
