#pragma once

#include <QtCore/QJsonValue>

#include "localserver/Ids.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/HttpServer.h"

namespace localserver {

// Where paid promotions are paid for: the merchants' coupons, their balance, and the pay page that raises it.
class Till {
 public:
  enum Product { SMART = 2, IMMEDIATE_TOP = 3, PLAN_TOP = 4 };
  // Thrown by a page that says no.
  struct Refusal {
    QString text;
  };
  // What a page answers, and what it has to say to the merchant.
  struct Said {
    QJsonValue data;
    QString text = {};
  };
  using Page = std::function<Said(const Person& merchant, const Post& post, const HttpRequest& request)>;

  explicit Till(World& world);

  // A page of the business web server about one of the merchant's posts.
  void onPost(const QString& path, Page page);
  // What these coupons of his pay of such a promotion; nothing when one of them does not.
  std::optional<qint64> fenOf(const Person& merchant, Product product, const QStringList& couponCodes);
  // Takes these coupons, and the rest from the balance. Refuses when that does not cover it.
  void charge(const Person& merchant, Product product, qint64 fen, const QString& couponCodes);
  // What he can spend: what was given to him, and what he has paid in.
  double yuanOf(const Person& merchant);
  // Takes the amount from that, if it is there.
  [[nodiscard]] bool debit(const Person& merchant, qint64 dueFen);
  // Gives the coupon's code.
  QString give(const Person& merchant, Product product, qint64 fen);
  // What the pay page's buttons do: the money comes in, or not, and the merchant is told over the line.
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
