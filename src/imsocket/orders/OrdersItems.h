#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Messages of the "orders" service: customers describe the house that they look for, and brokers answer. An order's
// `oid` can be any text; all other ids are numbers, written as text.

// The states of a closed order. With any other value, the order is open.
namespace EConstPBOrdersGetRespState {
enum : int { PB_ORDERS_GET_STATE_USERS_MAX = 1, PB_ORDERS_GET_STATE_EXPIRED = 2 };
}

// Result codes of a refused answer to an order. A request for the order's state can be refused with them, too.
namespace OrdersRushCode {
enum : int {
  USERS_MAX = 409011,  // enough brokers have answered
  REPEATED = 409012,   // this broker has answered already, and must wait for the customer's reply
  EXPIRED = 409013,
};
}

struct OrdersRushReq : ServerReqBase {
  QString oid;
  QString uid;       // the customer
  QString msg_data;  // the answer, a chat message in XML
  QString msg_id;

  void fields(Wire& wire) { wire("oid", oid)("uid", uid)("msg_data", msg_data)("msgid", msg_id); }
};

struct OrdersGetReq : ServerReqBase {
  QString oid;

  void fields(Wire& wire) { wire("oid", oid); }
};

struct OrdersGetResp : ServerRespBase {
  int interval = 0;
  int rest = 0;  // seconds left to answer
  int num = 0;
  int sum = 0;
  int state = 0;  // EConstPBOrdersGetRespState

  void fields(Wire& wire) {
    wire("interval", interval);
    wire("rest", rest);
    wire("num", num);
    wire("sum", sum);
    wire("state", state);
  }
};

// A customer has published an order.
struct OrdersReleaseNotify {
  QString oid;
  QString msg_data;  // what the customer wants, a chat message in XML
  QString release_uid;
  int distance = 0;  // how many metres the order is away from the broker; 0 if unknown

  void fields(Wire& wire) {
    wire("oid", oid);
    wire("msg_data", msg_data);
    wire("release_uid", release_uid);
    wire("distance", distance);
  }
};

}  // namespace velmora
