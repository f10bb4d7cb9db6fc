#include "localserver/shop/Appointments.h"

#include <QtCore/QCryptographicHash>
#include <QtCore/QDateTime>

#include "localserver/line/Paging.h"

namespace localserver {

Appointments::Appointments(World& world) : world_(world), site_(world.get<ShopSite>()) {
  site_.on("getsellerpage", std::bind_front(&Appointments::page, this));
  site_.on("transimit/sellercomfirm",
           [this](quint64 merchant, const HttpRequest& request) { return decide(merchant, request, DONE); });
  site_.on("transimit/sellerrefuse",
           [this](quint64 merchant, const HttpRequest& request) { return decide(merchant, request, DENIED); });
  site_.every(std::chrono::seconds(190), [this] { book(site_.shop); });
  stock(site_.shop);
}

void Appointments::stock(quint64 merchant) {
  constexpr int ORDERS = 45, STILL_WAITING = 3;
  of(merchant).clear();
  for (int age = ORDERS - 1; age >= 0; --age) {
    Order& order = book(merchant, 25 + age * 47 + age * age * 23);
    if (age >= STILL_WAITING) order.state = age % 7 == 4 ? ABORTED : age % 9 == 5 ? DENIED : DONE;
  }
}

Appointments::Order& Appointments::book(quint64 merchant, qint64 minutesAgo) {
  const int number = ++booked_;
  of(merchant).prepend({.id = ids::APPOINTMENTS[quint64(number)],
                        .customer = ShopSite::customer(number),
                        .phone = QString::number(13'510'200'000 + number * 730'211LL),
                        .title = ShopSite::service(number),
                        .made = World::clock() - minutesAgo * ShopSite::MINUTE_MS});
  return of(merchant).first();
}

QJsonArray Appointments::page(quint64 merchant, const HttpRequest& request) {
  QJsonArray rows;
  for (const Order& order : pageOf(of(merchant), request.value("num").toUInt(), request.value("size").toUInt()))
    rows.append(QJsonObject{{"orderid", order.id},
                            {"phone", order.phone},
                            {"buyernick", order.customer},
                            {"createdate", order.made},
                            {"ordertitle", order.title},
                            {"url", world_.webAddress() + "/cards/tiny/room.jpg"},
                            {"state", order.state}});
  return rows;
}

// Accepts or refuses an appointment. The same decision may arrive twice: if no answer comes, the merchant may try
// again.
QJsonObject Appointments::decide(quint64 merchant, const HttpRequest& request, State state) {
  const QString id = request.value("orderid"), seller = QString::number(merchant);
  const QByteArray signature = QCryptographicHash::hash((seller + id + key).toUtf8(), QCryptographicHash::Md5).toHex();
  if (request.value("selleruid") != seller || request.value("sn") != signature) return {{"code", 403}};
  const auto order = std::ranges::find(of(merchant), id, &Order::id);
  if (order == of(merchant).end()) return {{"code", 404}};
  if (order->state != WAIT_CONFIRM && order->state != state) return {{"code", 409}};
  order->state = state;
  return {{"code", 200}};
}

const World::Member<Appointments> appointments;

}  // namespace localserver
