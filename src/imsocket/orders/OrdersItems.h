#pragma once

#include "imsocket/client/ServerReqBase.h"

namespace velmora {

// Customers' orders for a house: what callers ask the "orders" service, and what they hear. Ids are decimal texts, but
// for those of the orders, which are any text.

// Any other state is open.
namespace EConstPBOrdersGetRespState {
enum : int { PB_ORDERS_GET_STATE_USERS_MAX = 1, PB_ORDERS_GET_STATE_EXPIRED = 2 };
}

// Why an answer was refused.
namespace OrdersRushCode {
enum : int {
  USERS_MAX = 409011,  // enough brokers have answered
  REPEATED = 409012,   // this one has, and waits for the customer
  EXPIRED = 409013,
};
}

struct OrdersRushReq : ServerReqBase {
  QString oid;
  QString uid;       // of the customer
  QString msg_data;  // the answer, a chat message in XML
  QString msg_id;
};

struct OrdersGetReq : ServerReqBase {
  QString oid;
};

struct OrdersGetResp : ServerRespBase {
  int interval = 0;
  int rest = 0;  // seconds left to answer
  int num = 0;
  int sum = 0;
  int state = 0;  // EConstPBOrdersGetRespState
};

// A customer has published an order.
struct OrdersReleaseNotify {
  QString oid;
  QString msg_data;  // what the customer wants, a chat message in XML
  QString release_uid;
  int distance = 0;  // metres
};

}  // namespace velmora
