#include "localserver/calls/Terms.h"
#include "localserver/pay/Offers.h"
#include "localserver/web/WebSessions.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls for coupons, and of the page on which merchants deposit money.
struct TillTerms {
  explicit TillTerms(World& world) {
    coupons(world, "/business/coupon/getlist");
    // Merchants may type any text as a code: the service refuses a wrong one.
    coupons(world, "/business/coupon/add").changes().has("couponCode", text(1000, 0));

    // Check only the passport cookie. The address also contains the payment, but behind a "#", so browsers do not send
    // it.
    Terms(world, "/pay/recharge.html")
        .has("cookiestr@UID", somebody())
        .has("K", text(100))
        .holds([](const Asked& asked) {
          const QByteArray uid = asked.call.value("cookiestr@UID").toUtf8(), key = asked.call.value("K").toUtf8();
          const bool isCookie = asked.world.get<WebSessions>().hasCookie(uid, "PPU=\"UID=" + uid + "&K=" + key + '"');
          return isCookie ? "" : "nobody's cookie";
        });
    Terms(world, "/pay/confirm")
        .has("out_user", somebody())
        .has("payfrom", is("3"))
        .has("moneyread", is("1"))
        .has("orderMoney", yuan(99'999))
        .has("orderId", text(100))
        .may("merId", text(100))
        .has("cookie", text(200))
        .has("paid", oneOf({0, 1}));
  }

 private:
  enum Source { SMART = 2, TOP = 3 };

  static Terms coupons(World& world, const char* path) {
    return Terms(world, path)
        .loggedIn()
        .has("userId", himself())
        .has("infoId", hisPost())
        .has("cateId", ofSmart("cateId"))
        .has("localId", ofSmart("localId"))
        .has("adSource", oneOf({SMART, TOP}))
        .has("couponType", [](const Asked& asked, const QString& value) {
          return (isSmart(asked) ? value == "2" : value == "3" || value == "4") ? "" : "no coupons for that product";
        });
  }

  static bool isSmart(const Asked& asked) { return asked.call.value("adSource").toInt() == SMART; }
  // Returns a function that checks a field of the coupon calls. It accepts:
  // - for a place at the top of the lists, only 0
  // - for a smart promotion, only the value that the promotion's page has under `key`; any value if the service has
  //   never returned that page
  static Judge ofSmart(const QString& key) {
    return [=](const Asked& asked, const QString& value) {
      if (!isSmart(asked)) return value == "0" ? "" : "not left open";
      const auto& pages = asked.world.get<Offers>().smart;
      const auto page = pages.find(asked.call.value("infoId").toULongLong());
      return page == pages.end() || value.toInt() == page->second[key].toInt() ? "" : "not as it was told";
    };
  }
};

const World::Member<TillTerms> tillTerms;

}  // namespace
}  // namespace localserver
