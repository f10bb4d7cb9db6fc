/*
 * Keeps the customers' house orders in memory and lets brokers compete for them. release() stores
 * an order with a deadline and announces it to the brokers who are online; they then ask for its
 * state with "get" and claim a place with "rush", whose text goes to the customer through
 * onAnswer. A timer calls releaseNext() if the world is lively; otherwise orders appear when
 * release() or releaseNext() is called from outside.
 */
#include "localserver/chat/OrdersService.h"

#include <QtCore/QRandomGenerator>

#include "localserver/chat/ChatBody.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/line/MerchantOperations.h"
#include "orders/Orders.pb.h"
#include "user/Profile.pb.h"

namespace localserver {

using namespace velmora::proto;
using namespace velmora::proto::orders;

namespace {

constexpr int REAL_ESTATE = 3;  // number of this trade in a membership
constexpr std::chrono::minutes BETWEEN_ORDERS{2};

bool isBroker(const Person& merchant) {
  const auto& memberships = merchant.membership.vip_infos();
  return std::any_of(memberships.begin(), memberships.end(),
                     [](const auto& one) { return one.qrn_father_type() == REAL_ESTATE; });
}

}  // namespace

// onAnswer starts as a copy of the chat's onCustomer. Assigning another function to onCustomer
// later does not change where the answers go.
OrdersService::OrdersService(World& world)
    : onAnswer(world.get<ChatServer>().messages.onCustomer),
      server_(world.get<IMServer>()),
      people_(world.get<People>()) {
  nextOrder_.callOnTimeout([this] { releaseNext(); });
  if (world.options.lively) nextOrder_.start(BETWEEN_ORDERS);

  MerchantOperations orders(world, "orders");
  orders.on<COrdersRushReq, COrdersGetResp>("get", [this](auto&, const auto& request, auto& reply) {
    const auto found = orders_.find(request.oid());
    if (found == orders_.end()) return quint32(PB_RESP_CLIENT_ERROR);
    const Order& order = found->second;
    // Rounds up to whole seconds, so that an order shows 0 only once it has ended: 1 ms left gives
    // 1, 1500 ms gives 2499 / 1000 = 2.
    reply.set_rest(int((order.end.remainingTime() + 999) / 1000));
    reply.set_num(int(order.brokers.size()));
    reply.set_sum(int(places));
    reply.set_distance(order.metres);
    // An order that is both over and full is reported as expired; "rush" checks in the same order.
    if (order.end.hasExpired())
      reply.set_state(PB_ORDERS_GET_STATE_EXPIRED);
    else if (order.brokers.size() >= places)
      reply.set_state(PB_ORDERS_GET_STATE_USERS_MAX);
    return quint32(PB_RESP_SUCCESS);
  });
  orders.on<COrdersRushReq, COrdersGetResp>("rush", [this](Person& broker, const auto& request, auto&) -> quint32 {
    const auto found = orders_.find(request.oid());
    if (found == orders_.end() || found->second.customer != request.uid()) return PB_RESP_CLIENT_ERROR;
    Order& order = found->second;
    // Comes before the other refusals, so a broker who already has a place hears that, even if the
    // order is full or over by now.
    if (order.brokers.contains(broker.uid)) return PB_ORDERS_RUSH_REPEATED;
    if (order.end.hasExpired()) return PB_ORDERS_RUSH_EXPIRED;
    if (order.brokers.size() >= places) return PB_ORDERS_RUSH_USERS_MAX;
    order.brokers.insert(broker.uid);
    // The answer goes straight to onAnswer and not through MsgService::send(), so the broker need
    // not be the customer's friend.
    msg::CMsgPBContent message;
    message.set_from_uid(broker.uid);
    message.set_to_uid(order.customer);
    message.set_msgid(request.msgid());
    message.set_msg_data(request.msg_data());
    if (onAnswer) onAnswer(message);
    return PB_RESP_SUCCESS;
  });
}

std::string OrdersService::release(const Person& customer, int metres, int seconds) {
  const std::string id = QString(ids::HOUSE_ORDERS[++lastOrder_]).toStdString();
  orders_[id] = {customer.uid, metres, QDeadlineTimer(seconds * 1000), {}};
  COrdersReleaseNotify notice;
  notice.set_oid(id);
  notice.set_msg_data(ChatBody::order(customer.profile.value(user::USER_FIELD_NICK_NAME), customer.wish).toStdString());
  notice.set_release_uid(customer.uid);
  notice.set_distance(metres);
  // Only sessions that exist at this moment get the notice. A user with several sessions gets it
  // in each of them.
  for (const auto& session : server_.sessions())
    if (const Person* const merchant = people_.find(session->uid); merchant && isBroker(*merchant))
      session->notify("orders", "release_notify", notice);
  return id;
}

void OrdersService::releaseNext() {
  // Searching from the customer served last is what makes the customers take turns.
  const Person* const customer = people_.nextWithWish(lastCustomer_);
  if (!customer) return;
  lastCustomer_ = customer->uid;
  // The upper bound is exclusive, so the distance is 200 to 2999 metres.
  release(*customer, QRandomGenerator::global()->bounded(200, 3000));
}

const World::Member<OrdersService> ordersService;

}  // namespace localserver
