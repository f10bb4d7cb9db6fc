/*
 * Sells, extends and cancels places at the top of the lists. Each request passes through
 * Till::onPost() and reaches one method as an Asked, which bundles the merchant, the post, the
 * request and the post's Standing. Whether a place is running is read from the Standing, while its
 * times are kept here by post. The offers and the last priced plan are written to Offers, where
 * the terms of later calls look them up, so a client has to read offers or a price before it
 * commits.
 */
#include <QtCore/QDateTime>
#include <QtCore/QJsonArray>

#include "localserver/pay/Offers.h"
#include "localserver/pay/Till.h"

namespace localserver {
namespace {

// Serves the places at the top of the lists: bought for some hours, booked for some days, or free.
class TopPlacements {
 public:
  explicit TopPlacements(World& world)
      : till_(world.get<Till>()), posts_(world.get<Posts>()), offers_(world.get<Offers>()) {
    // Binds a path to a member function. The Asked is built anew for each request and holds
    // references, so it must not outlive the call.
    const auto page = [this](const char* name, QJsonValue (TopPlacements::*answer)(const Asked&)) {
      till_.onPost(QString("/business/top/") + name,
                   [=, this](const Person& merchant, const Post& post, const HttpRequest& request) {
                     return Till::Said{(this->*answer)({merchant, post, request, posts_.standing(post)})};
                   });
    };
    page("getinfo", &TopPlacements::info);
    page("gethourlist", &TopPlacements::changes);
    page("getcost", &TopPlacements::cost);
    page("topcommit", &TopPlacements::commit);
    page("canceltop", &TopPlacements::cancel);
  }

 private:
  // These values travel as "topType" and are stored as the Standing's topKind. A client sends -1
  // as "stateId" for a post without a running place.
  enum Kind { AT_ONCE = 0, FREE = 2, PLANNED = 4 };
  static constexpr qint64 HOUR_MS = 3'600'000, DAY_MS = 24 * HOUR_MS;
  static constexpr int FREE_HOURS = 2, FREE_CHANCES = 3;
  static constexpr std::pair<int, qint64> FEN_BY_HOURS[] = {{6, 800},   {12, 1250},    {24, 2200},
                                                            {72, 6000}, {168, 13'000}, {720, 48'000}};
  struct Plan {
    const char *key, *value;
    qint64 fenADay;
  };
  static constexpr Plan PLANS[] = {
      {"1", "全天置顶", 2000}, {"2", "每天8:00-18:00", 1300}, {"3", "每天18:00-23:00", 850}};

  struct Asked {
    const Person& merchant;
    const Post& post;
    const HttpRequest& request;
    Standing& standing;

    // A missing or malformed number reads as 0, which is also AT_ONCE when the field is a kind.
    qint64 number(const char* name) const { return request.value(name).toLongLong(); }
    bool isPinned() const { return standing.top == Standing::RUNNING; }
    // Refuses the request if the post's state is no longer the one that the client knows.
    void checkState() const {
      // If the client still sends -1 after a plan has begun, 4 is expected and the request is
      // refused.
      if (number("stateId") != (isPinned() ? standing.topKind : -1))
        throw Till::Refusal{"置顶状态已变化，请刷新后再试"};
    }
  };
  // By default a placement runs for one day from now. That is what placements_[] yields for a post
  // whose Standing is RUNNING but which has no record here.
  struct Placement {
    qint64 start = World::clock(), end = start + DAY_MS;
    QString plan = {};
    qint64 ordered = World::clock();
  };

  static const Plan& planNamed(const QString& key) {
    for (const Plan& plan : PLANS)
      if (key == plan.key) return plan;
    throw Till::Refusal{"置顶计划不存在"};
  }
  static qint64 fenOf(const Plan& plan, qint64 start, qint64 end) {
    if (start <= 0 || end < start || end - start > 366 * DAY_MS) throw Till::Refusal{"置顶日期不正确"};
    // Counts the first and the last day: a start and an end six days apart make seven days, so the
    // plan at 2000 fen costs 14000. Equal times cost one day, and a remainder of half a day or
    // more counts as another.
    return plan.fenADay * (1 + std::llround(double(end - start) / DAY_MS));
  }

  QJsonValue offers(const Asked& asked) {
    QJsonArray atOnce, plans, free;
    for (const auto& [hours, fen] : FEN_BY_HOURS) atOnce.append(QJsonObject{{"period", hours}, {"price", fen / 100.0}});
    for (const Plan& plan : PLANS) plans.append(QJsonObject{{"key", plan.key}, {"value", plan.value}});
    // A merchant seen for the first time gets a count of 0 and so three chances. Once they are
    // used up, the list stays empty.
    if (const int left = FREE_CHANCES - freeUsed_[asked.merchant.uid]; left > 0)
      free.append(QJsonObject{{"hour", FREE_HOURS},
                              {"num", left},
                              {"posttime", World::now().date().addDays(7).endOfDay().toMSecsSinceEpoch()}});
    // The assignment both records the offers and returns them. The terms of "topcommit" accept
    // only hours found in this record.
    return offers_.top[asked.post.id] = {{"rtTop", atOnce}, {"planTop", plans}, {"freeTop", free}};
  }

  // Returns what the merchant can buy to extend the post's place at the top: plans by the day if the place is PLANNED,
  // otherwise packages of hours.
  QJsonValue changes(const Asked& asked) {
    const char* const list = asked.number("topType") == PLANNED ? "planTop" : "rtTop";
    // Records all three lists again, although the answer contains just one.
    return QJsonObject{{list, offers(asked)[list]}};
  }

  QJsonValue info(const Asked& asked) {
    asked.checkState();
    if (!asked.isPinned()) return offers(asked);
    const Placement& placement = placements_[asked.post.id];
    return QJsonObject{{"toptype", asked.standing.topKind},
                       {"cateDesc", asked.post.category == 12 ? "北京二手房" : "北京租房"},
                       {"startTime", placement.ordered},
                       {"projectTime", placement.start},
                       {"endTime", placement.end},
                       {"dispDateMsg", placement.plan},
                       {"msg", "取消后，剩余的置顶时间不予退还。确定取消置顶吗？"},
                       {"cancelMsg", "取消后，剩余的计划将不再执行。确定取消置顶吗？"}};
  }

  QJsonValue cost(const Asked& asked) {
    // Keeps the three values as the text that came in, because the terms compare them as strings
    // with the fields of a later commit.
    const auto& [start, end, plan] = offers_.priced[asked.post.id] = {
        asked.request.value("st"), asked.request.value("et"), asked.request.value("t")};
    return QJsonObject{{"cost", fenOf(planNamed(plan), start.toLongLong(), end.toLongLong()) / 100.0}};
  }

  QJsonValue commit(const Asked& asked) {
    // Comes before any charge, so a client with an outdated view pays nothing.
    asked.checkState();
    const qint64 kind = asked.number("topType"), hours = asked.number("setHour");
    const QString coupons = asked.request.value("couponPasswords");
    // Works on a copy, so a Refusal further down leaves the stored placement as it was. A running
    // place is extended from its present end. Otherwise the end is now, and the hours added below
    // count from this moment.
    Placement placement = asked.isPinned() ? placements_[asked.post.id] : Placement{.end = World::clock()};
    if (kind == PLANNED) {
      const Plan plan = planNamed(asked.request.value("planType"));
      // A plan replaces the whole placement, including the time of the order, instead of extending
      // it.
      placement = {asked.number("startTime"), asked.number("endTime"), plan.value};
      till_.charge(asked.merchant, Till::PLAN_TOP, fenOf(plan, placement.start, placement.end), coupons);
    } else if (kind == FREE) {
      if (freeUsed_[asked.merchant.uid] >= FREE_CHANCES) throw Till::Refusal{"免费置顶次数已用完"};
      ++freeUsed_[asked.merchant.uid];
      placement.end += FREE_HOURS * HOUR_MS;
    } else {
      const auto offer = std::ranges::find(FEN_BY_HOURS, hours, &std::pair<int, qint64>::first);
      // Refuses unknown kinds and lengths before the offer is dereferenced: 24 hours finds 2200
      // fen, 25 finds nothing.
      if (kind != AT_ONCE || offer == std::end(FEN_BY_HOURS)) throw Till::Refusal{"置顶时长不正确"};
      till_.charge(asked.merchant, Till::IMMEDIATE_TOP, offer->second, coupons);
      placement.end += hours * HOUR_MS;
    }
    placements_[asked.post.id] = placement;
    asked.standing.top = Standing::RUNNING;
    // The latest purchase decides the kind, and the client must send this value as "stateId" next
    // time.
    asked.standing.topKind = int(kind);
    return {};
  }

  QJsonValue cancel(const Asked& asked) {
    if (!asked.isPinned() || asked.number("topType") != asked.standing.topKind) throw Till::Refusal{"该信息未在置顶中"};
    // The placement's record stays, but a later commit ignores it because the post is no longer
    // RUNNING. Nothing is paid back.
    asked.standing.top = Standing::OVER;
    return {};
  }

  Till& till_;
  Posts& posts_;
  Offers& offers_;
  std::map<quint64, Placement> placements_;  // by post
  std::map<quint64, int> freeUsed_;          // how many free placements each merchant has used
};

const World::Member<TopPlacements> topPlacements;

}  // namespace
}  // namespace localserver
