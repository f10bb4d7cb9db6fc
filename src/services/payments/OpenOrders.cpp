#include "services/payments/OpenOrders.h"

#include "model/RechargeInfoVO.h"
#include "model/UserInfo.h"
#include "model/UserSession.h"
#include "services/membership/AccountBalance.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"
#include "utils/JSONUtil.h"

namespace velmora {
namespace {

constexpr qint64 WANTED_MS = 24 * 3'600'000LL;  // after a day the merchant no longer expects the order
constexpr qint64 KNOWN_MS = 30 * WANTED_MS;     // an unpaid order is kept this long: its payment may still come in

CustomKeyValueProxy& rows() {
  return CustomKeyValueProxy::getInstance();
}

qint64 ageOf(const QString& number) {
  return Clock::instance().now() - number.section('-', -1).toLongLong();
}

}  // namespace

QString OpenOrders::add(const QString& beginning, const Order& order) {
  const QString number = beginning + '-' + QString::number(Clock::instance().now());
  if (!store(number, order)) return {};
  choose(order.thing, order.wish);
  return last_ = number;
}

// Drops only orders with another wish, by which something else was ordered for the thing. The merchant may have paid by
// now for an earlier order with the same wish.
void OpenOrders::choose(const QString& thing, const QJsonValue& wish) {
  forget([&](const Order& order) { return order.thing == thing && order.wish != wish; });
}

void OpenOrders::drop(const QString& thing) {
  forget([&](const Order& order) { return order.thing == thing; });
}

void OpenOrders::spend(const QString& thing, const QJsonValue& wish) {
  // Whether the loop has found a paid order for this purchase. The purchase uses only one: if the merchant has paid
  // twice, the second payment stays in their account.
  bool isSpent = false;
  for (auto& [number, order] : all()) {
    if (order.thing != thing || order.wish.isNull()) continue;
    const bool isIt = order.isPaid && order.wish == wish && !std::exchange(isSpent, true);
    isIt ? void(order.isSent = true) : void(order.wish = {});
    store(number, order);
  }
}

void OpenOrders::ended(const QString& thing, const QJsonValue& wish, bool isDone) {
  for (auto& [number, order] : all()) {
    if (!order.isPaid || order.thing != thing || (order.wish != wish && !order.wish.isNull())) continue;
    const bool isBought = isDone && order.isSent;
    order.wish = {};
    order.isPaid = !isBought;
    // Call sell() only if the order could be stored. sell() reads the order from the disk: from an outdated version, it
    // might make the same purchase a second time.
    if (store(number, order) && !isBought) sell(number);
  }
}

void OpenOrders::hear(const RechargeInfoVO& payment) {
  if (payment.succeeded()) ++payments_;
  const auto orders = all();
  const auto found = std::ranges::find(orders, payment.order_id, &Numbered::first);
  if (found == orders.end()) return;
  auto [number, order] = *found;
  if (payment.succeeded()) {
    order.isPaid = true;
    store(number, order);
    return sell(number);
  }
  if (order.isPaid) return;  // an earlier attempt to pay has succeeded
  // Do not tell of the failure if there is a later order: the merchant would think that the later one had failed.
  const bool isReplaced = number != last_ && std::ranges::count(orders, last_, &Numbered::first) > 0;
  if (!isReplaced && !order.wish.isNull()) shop_.paymentFailed();
}

void OpenOrders::goOn() {
  for (const auto& [number, order] : all()) {
    if (order.isPaid)
      sell(number);
    else if (ageOf(number) > KNOWN_MS)
      rows().deleteInfo(keyOf(number));
  }
}

// Buys what was ordered, after the merchant has paid money into their account for it. In these cases, buys nothing, and
// tells the merchant that the payment has come in:
// - A day has passed since the order, or the merchant no longer wants it.
// - The purchase was sent before.
// - The balance is too low. An unknown balance counts as sufficient: the shop's server decides.
void OpenOrders::sell(const QString& number) {
  getAccountBalance(line_, [this, number](const Outcome<std::optional<Money>>& answer) {
    if (!answer && !UserInfo::isOnline) return;  // continued after the next login
    const std::optional<Money> balance = answer ? *answer : std::nullopt;
    const auto orders = all();
    const auto found = std::ranges::find(orders, number, &Numbered::first);
    if (found == orders.end()) return;
    Order order = found->second;
    // Stop if the purchase was sent, and has ended while the balance was read. isPaid is false again then, since
    // nothing is left to do for the payment: the purchase has succeeded, or the merchant was told that the money is in
    // their account.
    if (order.isSent && !order.isPaid) return;
    const bool isWanted = !order.wish.isNull() && !order.isSent && ageOf(number) < WANTED_MS;
    const bool isCovered = !balance || *balance >= order.price;
    if (isWanted && isCovered) return shop_.sell(Json(order.wish));
    if (!ViewNavigator::instance().appIsActivate) return goOnOnceHeLooks();
    order.isPaid = false;
    store(number, order);
    QString words = "充值成功";
    if (balance) words += "余额" + balance->text() + "元";
    if (isWanted) words += "，还差" + (order.price - *balance).text() + "元";
    showPassingHint(words, true);
  });
}

// Calls goOn() when the app is in front again, so that the merchant reads what has become of their payment. If the app
// ends first, the orders are continued after the next login.
void OpenOrders::goOnOnceHeLooks() {
  constexpr qint64 LOOK_AGAIN_MS = 1000;
  const auto look = [this] { ViewNavigator::instance().appIsActivate ? goOn() : goOnOnceHeLooks(); };
  looking_.start(LOOK_AGAIN_MS, UserSession::instance().bound(look));
}

void OpenOrders::forget(const std::function<bool(const Order&)>& isMeant) {
  for (auto& [number, order] : all()) {
    if (order.wish.isNull() || !isMeant(order)) continue;
    order.wish = {};
    store(number, order);
  }
}

bool OpenOrders::store(const QString& number, const Order& order) const {
  const QJsonObject row{{"thing", order.thing},
                        {"price", order.price.fen()},
                        {"wish", order.wish},
                        {"isPaid", order.isPaid},
                        {"isSent", order.isSent}};
  return rows().insert(keyOf(number), JSONUtil::encode(row));
}

std::vector<OpenOrders::Numbered> OpenOrders::all() const {
  std::vector<Numbered> orders;
  for (const KeyValueRow& row : rows().selectAll(keyOf({}))) {
    const Json order = Json::parse(row.value);
    orders.push_back({row.key.mid(keyOf({}).size()),
                      {order["thing"].text(), order["price"].fen().value_or(Money()), order["wish"].value(),
                       order["isPaid"].flag(), order["isSent"].flag()}});
  }
  return orders;
}

}  // namespace velmora
