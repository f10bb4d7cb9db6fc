#include <QtCore/QJsonArray>

#include "localserver/calls/Terms.h"
#include "localserver/pay/Offers.h"
#include "localserver/pay/Till.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls for smart promotions, which are paid per click. Ids must be those in the
// last answer to "/business/advt/getentry/", and prices must lie within its limits.
struct SmartTerms {
  explicit SmartTerms(World& world) {
    Terms(world, "/business/advt/getentry/").loggedIn().has("infoid", hisPost());
    Terms(world, "/bidding/tiny/room.jpg").by("GET");
    Terms(world, "/business/advt/commitadvt")
        .changes()
        .loggedIn()
        .has("userId", himself())
        .has("infoId", hisPost())
        .has("bid", within("minBid", "maxBid"))
        .has("buget", within("minBudget", "maxBudget"))
        .has("picUrl", like("/bidding/big/\\S+"))
        .has("campaignId", same("campaignId"))
        .has("subscribeId", same("subscribeId"))
        .has("creativeId", same("creativeId"))
        .has("cateIds", targets("cate"))
        .has("localIds", targets("local"))
        .has("couponCodes",
             [](const Asked& asked, const QString& value) {
               const QStringList codes = value.split(',', Qt::SkipEmptyParts);
               return asked.merchant && asked.world.get<Till>().fenOf(*asked.merchant, Till::SMART, codes)
                          ? ""
                          : "no coupons";
             })
        .has("imei", text(40, 0))
        .has("opType", [](const Asked& asked, const QString& value) {
          return value == (asked.call.value("subscribeId") == "0" ? "1" : "2") ? "" : "not what happens to that post";
        });
    Terms(world, "/business/advt/updatestate")
        .changes()
        .loggedIn()
        .has("userId", himself())
        .has("infoId", hisPost())
        .has("subscribeId", both(integer(1, INT_MAX), same("subscribeId")))
        .has("state", oneOf({0, 1}))
        .has("imei", text(40, 0));
  }

 private:
  // asTold() returns a judge that compares a value with the promotion's page, as the service has last returned it. If
  // the service has never returned the page, every value is accepted: then the client can have its values only from a
  // false page, which a test has made up.
  using Fits = std::function<bool(const QJsonObject& page, const QString& value)>;
  static Judge asTold(const Fits& fits) {
    return [=](const Asked& asked, const QString& value) {
      const auto& pages = asked.world.get<Offers>().smart;
      const auto page = pages.find(asked.call.value("infoId").toULongLong());
      return page == pages.end() || fits(page->second, value) ? "" : "not as it was told";
    };
  }

  static Judge same(const QString& key) {
    return asTold([=](const auto& page, const QString& value) { return value == page[key].toVariant().toString(); });
  }
  static Judge within(const QString& least, const QString& most) {
    return both(yuan(9999.99), asTold([=](const auto& page, const QString& value) {
                  return value.toDouble() >= page[least].toDouble() && value.toDouble() <= page[most].toDouble();
                }));
  }
  // Accepts an empty value, or a list of targets that the page offers.
  static Judge targets(const QString& kind) {
    return either(is(""), list(",", asTold([=](const auto& page, const QString& value) {
                                 return std::ranges::any_of(page[kind + "List"].toArray(), [&](const QJsonValue& one) {
                                   return one["canUse"].toBool() && one[kind + "Id"].toVariant().toString() == value;
                                 });
                               })));
  }
};

const World::Member<SmartTerms> smartTerms;

}  // namespace
}  // namespace localserver
