#include "imsocket/orders/OrdersManager.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/line/SocketUtil.h"
#include "imsocket/orders/OrderUtil.h"

namespace velmora {
namespace {

using namespace proto::orders;

constexpr char RUSH[] = "rush";
constexpr char GET[] = "get";
constexpr char RELEASE_NOTIFY[] = "release_notify";

const ReplyTable& replies() {
  static const ReplyTable table{{GET, OrderUtil::getOrdersResp}};
  return table;
}

const NotifyTable& notices() {
  static const NotifyTable table{{RELEASE_NOTIFY, IOrders::D_RELEASE_NOTIFY, OrderUtil::release_notify}};
  return table;
}

}  // namespace

void OrdersManager::rushOrderReq(const OrdersRushReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<COrdersRushReq>();
  if (!req.oid.isNull()) message->set_oid(req.oid.toStdString());
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_uid(*uid);
  if (!req.msg_data.isNull()) message->set_msg_data(req.msg_data.toStdString());
  if (const auto id = SocketUtil::stringToUint64(req.msg_id)) message->set_msgid(*id);
  request(CMD, RUSH, req, message, callback, std::move(args));
}

void OrdersManager::getOrderReq(const OrdersGetReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<COrdersRushReq>();
  if (!req.oid.isNull()) message->set_oid(req.oid.toStdString());
  request(CMD, GET, req, message, callback, std::move(args));
}

bool OrdersManager::receive(const ReqContextItem& item) {
  if (item.callBack) return answer(item, replies());
  handOn(*this, item, replies(), notices());
  return true;
}

}  // namespace velmora
