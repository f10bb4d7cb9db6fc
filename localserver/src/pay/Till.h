#pragma once

#include <QtCore/QJsonValue>

#include "localserver/Ids.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/HttpServer.h"

namespace localserver {

// Handles the payments for promotions: the merchants' coupons, their balance, and the pay page that raises it.
class Till {
 public:
  enum Product { SMART = 2, IMMEDIATE_TOP = 3, PLAN_TOP = 4 };
  // A page throws it to refuse a request.
  struct Refusal {
    QString text;
  };
  // The answer of a page: data, and a text for the merchant.
  struct Said {
    QJsonValue data;
    QString text = {};
  };
  using Page = std::function<Said(const Person& merchant, const Post& post, const HttpRequest& request)>;

  explicit Till(World& world);

  // Serves this path of the business web server. Each request must name one of the merchant's posts, which `page`
  // receives; other requests are refused.
  void onPost(const QString& path, Page page);
  // Returns the value of these coupons together, in fen; nullopt if the merchant lacks one of them, if one is for
  // another product, or if a code comes twice.
  std::optional<qint64> fenOf(const Person& merchant, Product product, const QStringList& couponCodes);
  // Pays the price `fen`: uses up these coupons, and takes the rest from the balance. Throws a Refusal, and takes
  // nothing, if a coupon is not valid or the balance is too low.
  void charge(const Person& merchant, Product product, qint64 fen, const QString& couponCodes);
  // Returns what the merchant can spend: gifts and deposits together.
  double yuanOf(const Person& merchant);
  // Takes the amount from gifts and deposits. Returns false, and takes nothing, if they do not cover it.
  [[nodiscard]] bool debit(const Person& merchant, qint64 dueFen);
  // Gives the merchant a new coupon, and returns its code.
  QString give(const Person& merchant, Product product, qint64 fen);
  // Does what the buttons of the pay page do: the payment succeeds or fails, and the merchant is notified over the IM
  // connection.
  void settle(const Person& merchant, const QString& orderId, double yuan, bool paid = true);

 private:
  struct Coupon {
    int id = 0;
    Product product = SMART;
    qint64 fen = 0;
    QString code;
  };

  QList<Coupon>& couponsOf(const Person& merchant);
  Coupon redeem(const Person& merchant, Product product, const QString& code);
  static QJsonObject describe(const Coupon& coupon);

  World& world_;
  Posts& posts_;
  std::map<quint64, QList<Coupon>> coupons_;
  QSet<QString> spent_;
  int lastCoupon_ = ids::COUPONS.first - 1;
};

}  // namespace localserver
