/*
 * Keeps the merchants' coupons and takes payments for promotions, partly in coupons and partly
 * from two balances that Posts stores. Pages registered through onPost() receive a merchant and
 * one of their posts, and end a request by throwing a Refusal, which becomes the error answer.
 * charge() values the coupons with fenOf(), debits the rest, and then moves the codes to the set
 * of spent ones. Every access to coupons goes through couponsOf(), which fills a merchant's list
 * on first use. Amounts are whole fen here, but the balances are doubles in yuan.
 */
#include "localserver/pay/Till.h"

#include <QtCore/QDateTime>
#include <QtCore/QJsonArray>

#include "localserver/Files.h"
#include "localserver/chat/PayResults.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

using velmora::proto::vip::ACCOUNT_CASH;
using velmora::proto::vip::ACCOUNT_GIFT;

constexpr int COUPON_DAYS = 30;
constexpr qint64 HANDED_OUT_FEN = 1000;

}  // namespace

Till::Till(World& world) : world_(world), posts_(world.get<Posts>()) {
  const auto productIn = [](const HttpRequest& request) {
    // Text that is no number reads as 0 and becomes SMART, and 9 becomes PLAN_TOP, so the cast
    // always yields a named product.
    return Product(std::clamp(request.value("couponType").toInt(), 2, 4));
  };
  // The lambda copies productIn, a local of this constructor, because requests arrive after the
  // constructor has returned.
  onPost("/business/coupon/getlist", [=, this](const Person& merchant, const Post&, const HttpRequest& request) {
    QJsonArray rows;
    for (const Coupon& coupon : couponsOf(merchant))
      if (coupon.product == productIn(request)) rows.append(describe(coupon));
    return Said{rows};
  });
  onPost("/business/coupon/add", [=, this](const Person& merchant, const Post&, const HttpRequest& request) {
    return Said{describe(redeem(merchant, productIn(request), request.value("couponCode")))};
  });

  HttpServer& http = world.get<WebServices>().http;
  http.on("/pay/recharge.html", [](const HttpRequest&) -> HttpResponse {
    return {200, contentsOf("pay/recharge.html"), "text/html; charset=utf-8"};
  });
  http.on("/pay/confirm", [this](const HttpRequest& request) -> HttpResponse {
    const QByteArray uid = request.value("out_user").toUtf8(),
                     cookie = "PPU=\"" + request.value("cookie").toUtf8() + '"';
    if (!world_.get<WebSessions>().hasCookie(uid, cookie)) return {401, "请重新登录"};
    const double yuan = request.value("orderMoney").toDouble();
    // Written as a negation so that NaN is refused too: every comparison with NaN is false. Text
    // that is no number gives 0 and fails as well.
    if (!(yuan > 0 && std::isfinite(yuan))) return {400, "金额不正确"};
    settle(*world_.get<People>().find(uid.toULongLong()), request.value("orderId"), yuan, request.value("paid") == "1");
    return {200, "已提交，请稍候"};
  });
}

void Till::onPost(const QString& path, Page page) {
  WebServices& web = world_.get<WebServices>();
  web.http.on(path, web.loggedIn([this, page](const HttpRequest& request) {
    const Person& merchant = *world_.get<People>().find(request.value("uid").toULongLong());
    try {
      // Some calls name the field "infoid", others "infoId". Joining the two gives the id as long
      // as just one of them is present.
      const Post* const post = Posts::find(merchant, (request.value("infoid") + request.value("infoId")).toULongLong());
      if (!post) throw Refusal{"信息不存在或已删除"};
      const Said said = page(merchant, *post, request);
      return json({{"respCode", 0}, {"respData", said.data}, {"errMsg", said.text}});
    } catch (const Refusal& refusal) {
      return refused(refusal.text);
    }
  }));
}

// Changes no coupon, so the terms can call it to check a request before charge() runs. No codes at
// all are worth 0, which differs from nullopt: 250 and 500 give 750, but 250 named twice gives
// nullopt.
std::optional<qint64> Till::fenOf(const Person& merchant, Product product, const QStringList& couponCodes) {
  qint64 fen = 0;
  for (const QString& code : couponCodes) {
    const auto coupon = std::ranges::find(couponsOf(merchant), code, &Coupon::code);
    if (coupon == couponsOf(merchant).end() || coupon->product != product || couponCodes.count(code) > 1) return {};
    fen += coupon->fen;
  }
  return fen;
}

void Till::charge(const Person& merchant, Product product, qint64 fen, const QString& couponCodes) {
  const QStringList codes = couponCodes.split(',', Qt::SkipEmptyParts);
  const std::optional<qint64> paid = fenOf(merchant, product, codes);
  if (!paid) throw Refusal{"优惠劵已失效"};
  // Coupons worth more than the price bring the debt to 0, and the excess is lost: a price of 800
  // with a coupon of 2000 debits nothing. The debit must come before the coupons are removed, so
  // that a refusal leaves them in place.
  if (!debit(merchant, std::max<qint64>(fen - *paid, 0))) throw Refusal{"账户余额不足"};
  couponsOf(merchant).removeIf([&](const Coupon& coupon) { return codes.contains(coupon.code); });
  // The set is shared by all merchants. Without it, redeem() would create a handed-out coupon
  // again after its use.
  for (const QString& code : codes) spent_.insert(code);
}

double Till::yuanOf(const Person& merchant) {
  return std::round((posts_.balance(merchant, ACCOUNT_GIFT) + posts_.balance(merchant, ACCOUNT_CASH)) * 100) / 100;
}

bool Till::debit(const Person& merchant, qint64 dueFen) {
  double &gift = posts_.balance(merchant, ACCOUNT_GIFT), &cash = posts_.balance(merchant, ACCOUNT_CASH);
  // Rounds to whole fen before comparing, because 19.99 * 100 is slightly below 1999 as a double
  // and would lose a fen if cut off.
  const qint64 giftFen = std::llround(gift * 100), cashFen = std::llround(cash * 100);
  if (dueFen > giftFen + cashFen) return false;
  // Gifts go first. With 5 yuan of gifts, 20 of cash and 800 fen due, gifts fall to 0 and cash
  // pays 300, leaving 17 yuan.
  const qint64 fromGift = std::min(dueFen, giftFen);
  gift = (giftFen - fromGift) / 100.0;
  cash = (cashFen - (dueFen - fromGift)) / 100.0;
  return true;
}

void Till::settle(const Person& merchant, const QString& orderId, double yuan, bool paid) {
  if (paid) posts_.balance(merchant, ACCOUNT_CASH) += yuan;
  world_.get<PayResults>().report(merchant.uid, orderId, yuan, paid);
}

// --- Coupons

QList<Till::Coupon>& Till::couponsOf(const Person& merchant) {
  const auto [coupons, isNew] = coupons_.try_emplace(merchant.uid);
  // The map entry exists before give() calls back into this method, so the inner call finds it and
  // the recursion ends. A new merchant gets nine coupons, three for each product.
  if (isNew)
    for (const Product product : {SMART, IMMEDIATE_TOP, PLAN_TOP})
      for (const qint64 fen : {250, 500, 2000}) give(merchant, product, fen);
  return coupons->second;
}

QString Till::give(const Person& merchant, Product product, qint64 fen) {
  QList<Coupon>& coupons = couponsOf(merchant);
  // The first id is ids::COUPONS.first, which gives the code YH70311037, and the next gives
  // YH70312074. These codes never match the pattern in redeem().
  const int id = ++lastCoupon_;
  return coupons
      .emplaceBack(
          Coupon{id, product, fen, QString("YH%1").arg(70'310'000 + (id - int(ids::COUPONS.first) + 1) * 1037)})
      .code;
}

// Returns the merchant's coupon with this code. A code of "VLM" and four digits, as the site hands out, creates a
// coupon if the merchant has none with this code. Throws a Refusal if the code is wrong, was used before or is for
// another product.
Till::Coupon Till::redeem(const Person& merchant, Product product, const QString& code) {
  QList<Coupon>& coupons = couponsOf(merchant);
  // A code that the merchant already holds returns the same coupon, so sending it twice does not
  // create a second one.
  if (const auto held = std::ranges::find(coupons, code, &Coupon::code); held != coupons.end()) {
    if (held->product != product) throw Refusal{"该优惠劵不适用于本次推广"};
    return *held;
  }
  if (spent_.contains(code)) throw Refusal{"该优惠劵已被使用"};
  if (!QRegularExpression(R"(\AVLM\d{4}\z)").match(code).hasMatch()) throw Refusal{"优惠劵密码不正确"};
  coupons.prepend({++lastCoupon_, product, HANDED_OUT_FEN, code});
  return coupons.first();
}

QJsonObject Till::describe(const Coupon& coupon) {
  const QString limit = coupon.product == SMART      ? "仅限智能推广"
                        : coupon.product == PLAN_TOP ? "仅限计划置顶"
                                                     : "仅限立即置顶";
  // The expiry is counted from the current day at each call and falls 30 to 38 days ahead: id 100
  // gives 100 % 9 = 1, so 31 days.
  return {{"couponId", coupon.id},
          {"couponCode", coupon.code},
          {"parValue", coupon.fen},
          {"overdueTime", World::now().date().addDays(COUPON_DAYS + coupon.id % 9).endOfDay().toMSecsSinceEpoch()},
          {"limit", limit}};
}

const World::Member<Till> till;

}  // namespace localserver
