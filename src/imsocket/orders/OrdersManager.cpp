/*
 * Sets up the "orders" service and routes the server's release notification to listeners of
 * D_RELEASE_NOTIFY.
 */
#include "imsocket/orders/IOrders.h"
#include "orders/Orders.pb.h"

namespace velmora {

OrdersManager::OrdersManager() : IOrders(CMD, {proto::orders::COrdersRushReq::descriptor()}) {
  notifies<OrdersReleaseNotify>(D_RELEASE_NOTIFY, "COrdersReleaseNotify");
}

}  // namespace velmora
