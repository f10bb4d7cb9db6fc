#pragma once

#include "services/calls/LineCalls.h"
#include "utils/Json.h"

namespace velmora {

struct RechargeInfoVO;

// What the merchant has ordered in one shop, and has to pay into his account for first.
//
// - An order is stored under a number of its own before the pay page opens. The result finds it by that, also when the
//   app has ended meanwhile.
// - He gets it once his balance covers it, unless he has bought or ordered something else for the same thing since, or
//   a day has passed.
// - Where the money stays in his account, he reads so.
class OpenOrders {
 public:
  struct Shop {
    QString name;
    std::function<void(const Json& wish)> sell;  // and tells him how that ends
    std::function<void()> paymentFailed;
  };
  struct Order {
    QString thing;         // what it is for
    Money price = {};      // that the balance has to cover
    QJsonValue wish = {};  // in the shop's words; null once he wants it no more
    bool isPaid = false;   // and he has neither got it nor read where the money is
    bool isSent = false;   // it is bought only once
  };

  explicit OpenOrders(Shop shop) : shop_(std::move(shop)) {}

  // Gives its number, which begins like this; empty on a full disk.
  QString add(const QString& beginning, const Order& order);
  // He wants this for that thing, and nothing else that he has ordered.
  void choose(const QString& thing, const QJsonValue& wish);
  // He buys something for that thing, or wants nothing more for it.
  void drop(const QString& thing);
  // This is being bought for that thing.
  void spend(const QString& thing, const QJsonValue& wish);
  // That wish has ended, and he reads how. What he has paid for the thing and was not spent stays in his account.
  void ended(const QString& thing, const QJsonValue& wish, bool isDone);
  void hear(const RechargeInfoVO& payment);
  // How many have come in, for whatever order: a balance that was read before the last one is too old.
  int payments() const { return payments_; }
  // After a login: what was paid for before the app ended.
  void goOn();

 private:
  using Numbered = std::pair<QString, Order>;

  QString keyOf(const QString& number) const { return "order/" + shop_.name + '/' + number; }
  bool store(const QString& number, const Order& order) const;
  std::vector<Numbered> all() const;
  void sell(const QString& number);
  void goOnOnceHeLooks();
  void forget(const std::function<bool(const Order&)>& isMeant);

  const Shop shop_;
  LineCalls line_;
  Timer looking_;
  QString last_;  // the latest order's number
  int payments_ = 0;
};

}  // namespace velmora
