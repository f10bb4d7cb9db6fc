#pragma once

#include "localserver/shop/ShopSite.h"

namespace localserver {

// The appointments that customers make with a shop. Its merchant accepts or refuses each with a signed request.
class Appointments {
 public:
  static constexpr char USUAL_KEY[] = "q7Tm2xK9aV";
  enum State { WAIT_CONFIRM = 1, ABORTED = 6, DENIED = 7, DONE = 8 };
  struct Order {
    QString id, customer, phone, title;
    qint64 made = 0;  // milliseconds since 1970
    State state = WAIT_CONFIRM;
  };

  explicit Appointments(World& world);

  QString key = USUAL_KEY;

  // Returns the merchant's appointments, newest first.
  QList<Order>& of(quint64 merchant) { return orders_[merchant]; }
  // Replaces the merchant's appointments by three pages of invented ones. The newest three wait for an answer.
  void stock(quint64 merchant);
  Order& book(quint64 merchant, qint64 minutesAgo = 0);

 private:
  QJsonArray page(quint64 merchant, const HttpRequest& request);
  QJsonObject decide(quint64 merchant, const HttpRequest& request, State state);

  World& world_;
  ShopSite& site_;
  std::map<quint64, QList<Order>> orders_;
  int booked_ = 0;
};

}  // namespace localserver
