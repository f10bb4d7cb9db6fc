#pragma once

#include "imsocket/client/ServiceClient.h"
#include "imsocket/orders/IOrders.h"

namespace velmora {

// The client of the "orders" service. It keeps nothing but its listeners.
class OrdersManager : public ServiceClient, public IOrders {
 public:
  static constexpr char CMD[] = "orders";

  void rushOrderReq(const OrdersRushReq& req, const SocketCallback& callback, Args args) override;
  void getOrderReq(const OrdersGetReq& req, const SocketCallback& callback, Args args) override;

  bool receive(const ReqContextItem& item) override;
};

}  // namespace velmora
