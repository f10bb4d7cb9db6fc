#include <QtCore/QDateTime>
#include <QtCore/QJsonArray>

#include "localserver/calls/Terms.h"
#include "localserver/pay/Offers.h"
#include "localserver/pay/Till.h"

namespace localserver {
namespace {

// The allowed fields and values of the calls that read, buy and cancel places at the top of the lists.
struct TopTerms {
  explicit TopTerms(World& world) {
    const auto page = [&](const char* name) { return Terms(world, QString("/business/top/") + name).loggedIn(); };
    // Any state is accepted, because the client may not know yet that the post's placement has just begun or ended.
    page("getinfo").has("infoid", hisPost()).has("stateId", oneOf({-1, AT_ONCE, FREE, PLANNED}));
    page("gethourlist").has("infoId", hisPost()).has("topType", oneOf({AT_ONCE, PLANNED}));
    page("getcost")
        .has("infoid", hisPost())
        .has("st", startOfPlan())
        .has("et", endOfPlan())
        .has("t", offered("infoid", "planTop", "key"));
    page("canceltop")
        .changes()
        .has("infoId", hisPost())
        // Accept any type: the client may not know yet that the placement has ended.
        .has("topType", oneOf({AT_ONCE, FREE, PLANNED}))
        .has("smsInput", is(""))
        .has("imei", text(40, 0));

    const Judge hours = offered("infoId", "rtTop", "period"), freeHours = offered("infoId", "freeTop", "hour");
    page("topcommit")
        .changes()
        .has("userId", himself())
        .has("infoId", hisPost())
        .has("stateId", stateOf("infoId"))
        .has("topType", oneOf({AT_ONCE, FREE, PLANNED}))
        .has("opType", both(oneOf({NEW, CHANGED}), operation()))
        .has("setHour",
             [=, none = is("0")](const Asked& asked, const QString& value) {
               const int kind = kindIn(asked);
               return (kind == AT_ONCE ? hours : kind == FREE ? freeHours : none)(asked, value);
             })
        .may("startTime", priced(&Offers::Plan::start))
        .may("endTime", priced(&Offers::Plan::end))
        .may("planType", priced(&Offers::Plan::key))
        .may("couponAmount", worthOfCoupons())
        .may("couponPasswords", text(500))
        .may("imei", text(40))
        .holds([](const Asked& asked) {
          const auto& values = asked.call.values;
          for (const char* field : {"startTime", "endTime", "planType"})
            if (values.contains(field) != (kindIn(asked) == PLANNED)) return "half a plan";
          return values.contains("couponAmount") == values.contains("couponPasswords") ? "" : "half a coupon";
        });
  }

 private:
  enum Kind { AT_ONCE = 0, FREE = 2, PLANNED = 4 };
  enum Operation { NEW = 1, CHANGED = 2 };
  static constexpr qint64 SHORTEST_PLAN_MS = 6 * 86'400'000;

  static int kindIn(const Asked& asked) { return asked.call.value("topType").toInt(); }

  // Returns the kind of the placement that is running; -1 if there is none.
  static int kindOf(const Asked& asked, const QString& idField) {
    const Post* const post =
        asked.merchant ? Posts::find(*asked.merchant, asked.call.value(idField).toULongLong()) : nullptr;
    if (!post) return -1;
    const Standing& standing = asked.world.get<Posts>().standing(*post);
    return standing.top == Standing::RUNNING ? standing.topKind : -1;
  }
  static Judge stateOf(const QString& idField) {
    return [=](const Asked& asked, const QString& value) {
      return value == QString::number(kindOf(asked, idField)) ? "" : "not the state of that post";
    };
  }
  static Judge operation() {
    return [](const Asked& asked, const QString& value) {
      return (value.toInt() == CHANGED) == (kindOf(asked, "infoId") >= 0) ? "" : "not what happens to that post";
    };
  }

  // startOfPlan() accepts only a time in the future, endOfPlan() only one at least six days after the start.
  static Judge startOfPlan() {
    return [](const Asked& asked, const QString& value) {
      return value.toLongLong() > asked.world.clock() ? "" : "not in milliseconds, or over";
    };
  }
  static Judge endOfPlan() {
    return [](const Asked& asked, const QString& value) {
      return value.toLongLong() >= asked.call.value("st").toLongLong() + SHORTEST_PLAN_MS ? "" : "too short";
    };
  }

  static Judge offered(const QString& idField, const QString& list, const QString& key) {
    return [=](const Asked& asked, const QString& value) {
      for (const QJsonValue offer :
           asked.world.get<Offers>().top[asked.call.value(idField).toULongLong()][list].toArray())
        if (offer[key].toVariant().toString() == value) return "";
      return "not offered";
    };
  }

  // Accepts only a value of the plan whose price the client has requested last: the merchant must have seen the price
  // of what they order. `part` is the start, the end or the key of the plan.
  static Judge priced(QString Offers::Plan::*part) {
    return [=](const Asked& asked, const QString& value) {
      const Offers::Plan& plan = asked.world.get<Offers>().priced[asked.call.value("infoId").toULongLong()];
      return value == plan.*part ? "" : "not the plan whose price he was told";
    };
  }

  static Judge worthOfCoupons() {
    return [](const Asked& asked, const QString& value) {
      const auto product = kindIn(asked) == PLANNED ? Till::PLAN_TOP : Till::IMMEDIATE_TOP;
      const QStringList codes = asked.call.value("couponPasswords").split(',');
      const auto fen = asked.merchant ? asked.world.get<Till>().fenOf(*asked.merchant, product, codes) : std::nullopt;
      return fen && *fen == std::llround(value.toDouble() * 100) ? "" : "not what these coupons are worth";
    };
  }
};

const World::Member<TopTerms> topTerms;

}  // namespace
}  // namespace localserver
