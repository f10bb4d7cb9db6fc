#pragma once

#include "services/calls/LineCalls.h"
#include "utils/Json.h"

namespace velmora {

struct RechargeInfoVO;

// The orders in one shop for which the merchant has to pay money into their account first. Each order has a thing, such
// as a post, and a wish: what was ordered for it, such as to pin it for 24 hours. When hear() receives the payment, the
// app buys what was ordered, even if it was restarted meanwhile.
//
// In these cases, the app buys nothing:
//
// - The balance is too low.
// - A day has passed since the order.
// - The purchase was sent before. Even if it has had no answer, it may have succeeded.
// - The merchant has since bought anything for the same thing, such as the same post, or wants nothing more for it.
// - The merchant has since ordered something else for the same thing.
//
// If the money then stays in the account, the merchant is told so.
class OpenOrders {
 public:
  struct Shop {
    QString name;
    // Buys what was ordered, by a change that it passes to Changes::make(), and tells the merchant how that ends. Two
    // rules keep the merchant from paying twice:
    // - Pass Changes::make() no watch, or one whose ChangeWatch::isPaid is set. Otherwise, the merchant may be asked to
    //   pay again.
    // - In the function that sends the change, call spend() first. Otherwise, the app may buy the same again after the
    //   next login.
    std::function<void(const Json& wish)> sell;
    std::function<void()> paymentFailed;
  };
  struct Order {
    QString thing;     // id of what the order is for, such as a post
    Money price = {};  // nothing is bought if the merchant's balance is known to be lower
    // Describes what was ordered, in the format that Shop::sell expects; null if it is no longer wanted.
    QJsonValue wish = {};
    // True from the payment until the purchase has succeeded, or the merchant was told that the money is in their
    // account.
    bool isPaid = false;
    bool isSent = false;  // the purchase was sent, and must not be sent again
  };

  explicit OpenOrders(Shop shop) : shop_(std::move(shop)) {}

  // Call it before the pay page opens. Stores the order and returns its number, which the pay page needs and which
  // begins with `beginning`. Returns an empty text if the disk is full: do not open the pay page then. Also drops
  // earlier orders, as choose() does.
  QString add(const QString& beginning, const Order& order);
  // Call it when the merchant has ordered something for a thing. `thing` is a post, for example, and `wish` is to pin
  // it for 24 hours. Drops earlier orders for the same thing that have another wish, so that the app does not buy them
  // as well. Keeps those with the same wish, since the merchant may have paid for one of them.
  void choose(const QString& thing, const QJsonValue& wish);
  // Call it when the merchant has bought something for a thing, such as the pinning of a post, or wants nothing more
  // for it. Drops all orders for the thing, so that the app buys none of them. Call ended() afterwards: it tells the
  // merchant that money which was paid for them, and not spent, is in their account.
  void drop(const QString& thing);
  // Call it right before a purchase is sent, so that nothing is bought twice. `wish` is what is bought, and `thing`
  // what it is bought for, such as a post.
  // - Marks one order for this thing and with this wish as sent, if the merchant has paid for it.
  // - Drops all other orders for the thing, even a second paid one with the same wish. Money that was paid for them
  //   stays in the account.
  void spend(const QString& thing, const QJsonValue& wish);
  // Call it when a purchase has ended. `wish` is what was to be bought, and `thing` for what, such as a post. `isDone`
  // is false if the purchase has failed or has had no answer. Of the orders for the thing that the merchant has paid
  // for, this closes those with the same wish, and those that were dropped:
  // - The app does not try again to buy what was ordered.
  // - If no successful purchase has used the money, the merchant is told that the payment has come in and, if it can be
  //   read, what their balance is.
  void ended(const QString& thing, const QJsonValue& wish, bool isDone);
  void hear(const RechargeInfoVO& payment);
  // Returns how many payments have come in, for any order. A balance that was read before the last payment is outdated.
  int payments() const { return payments_; }
  // Call it after a login. Continues with the paid orders that were left open, for example because the app had ended.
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
