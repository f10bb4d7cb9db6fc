#include "services/payments/OpenOrders.h"

#include "model/RechargeInfoVO.h"
#include "model/UserInfo.h"
#include "services/membership/AccountBalance.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/Hints.h"
#include "utils/JSONUtil.h"

namespace velmora {
namespace {

constexpr qint64 LASTS_MS = 24 * 3'600'000LL;

CustomKeyValueProxy& rows() {
  return CustomKeyValueProxy::getInstance();
}

qint64 sinceOf(const QString& number) {
  return number.section('-', -1).toLongLong();
}

}  // namespace

QString OpenOrders::add(const QString& beginning, const Order& order) {
  const QString number = beginning + '-' + QString::number(Clock::instance().now());
  if (!store(number, order)) return {};
  dropAllBut(order);  // who orders the same again may have paid for the first by now
  return number;
}

void OpenOrders::hear(const RechargeInfoVO& payment) {
  const auto orders = all();
  const auto found = std::ranges::find(orders, payment.order_id, &Numbered::first);
  if (found == orders.end()) return;
  auto [number, order] = *found;
  if (payment.succeeded()) {
    order.isPaid = true;
    store(number, order);
    return sell(number);
  }
  // After a later order he would take it for a failure of that.
  const bool isLast = std::ranges::none_of(orders, [&](const Numbered& one) {
    return one.second.thing == order.thing && sinceOf(one.first) > sinceOf(number);
  });
  if (isLast && !order.wish.isNull()) shop_.paymentFailed();
}

void OpenOrders::goOn() {
  for (const auto& [number, order] : all()) {
    if (order.isPaid)
      sell(number);
    else if (Clock::instance().now() - sinceOf(number) > LASTS_MS)
      rows().deleteInfo(keyOf(number));
  }
}

// What cannot be read is no reason to refuse: the shop's server has the last word.
void OpenOrders::sell(const QString& number) {
  getAccountBalance(line_, [this, number](const Outcome<std::optional<Money>>& answer) {
    if (!answer && !UserInfo::isOnline) return;  // the next login goes on
    const std::optional<Money> balance = answer ? *answer : std::nullopt;
    const auto orders = all();
    const auto found = std::ranges::find(orders, number, &Numbered::first);
    if (found == orders.end()) return;
    Order order = found->second;
    const bool isWanted = !order.wish.isNull(), isCovered = !balance || *balance >= order.price;
    if (isWanted && isCovered) return shop_.sell(Json(order.wish));
    order.isPaid = false;
    store(number, order);
    QString words = "充值成功";
    if (balance) words += "余额" + balance->text() + "元";
    if (isWanted) words += "，还差" + (order.price - *balance).text() + "元";
    tellEnd(words, true);
  });
}

void OpenOrders::dropAllBut(const Order& wanted) {
  for (auto& [number, order] : all()) {
    if (order.thing != wanted.thing || order.wish.isNull() || order.wish == wanted.wish) continue;
    order.wish = {};
    order.isPaid = false;
    store(number, order);
  }
}

bool OpenOrders::store(const QString& number, const Order& order) const {
  const QJsonObject row{
      {"thing", order.thing}, {"price", order.price.fen()}, {"wish", order.wish}, {"isPaid", order.isPaid}};
  return rows().insert(keyOf(number), JSONUtil::encode(row));
}

std::vector<OpenOrders::Numbered> OpenOrders::all() const {
  std::vector<Numbered> orders;
  for (const KeyValueRow& row : rows().selectAll(keyOf({}))) {
    const Json order = Json::parse(row.value);
    orders.push_back({row.key.mid(keyOf({}).size()),
                      {order["thing"].text(), order["price"].fen().value_or(Money()), order["wish"].value(),
                       order["isPaid"].flag()}});
  }
  return orders;
}

}  // namespace velmora
