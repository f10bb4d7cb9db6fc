#pragma once

#include "imsocket/client/IReceiver.h"
#include "imsocket/client/SocketListener.h"
#include "imsocket/orders/OrdersItems.h"

namespace velmora {

// The "orders" service: customers say what house they look for, and brokers rush to answer.
class IOrders : public virtual ISocketListener, public IReceiver {
 public:
  using Args = std::vector<std::any>;

  // Its listeners hear an OrdersReleaseNotify.
  static constexpr char D_RELEASE_NOTIFY[] = "release_notify";

  // The answer is a code alone, one of OrdersRushCode for one.
  virtual void rushOrderReq(const OrdersRushReq& req, const SocketCallback& callback, Args args = {}) = 0;
  // Answered with an OrdersGetResp.
  virtual void getOrderReq(const OrdersGetReq& req, const SocketCallback& callback, Args args = {}) = 0;
};

}  // namespace velmora
