/*
 * Answers the requests of the pinning screens with web calls and carries out the two changes,
 * pinning and unpinning. An order to pin is checked again against the present state and price of
 * the post, then against the account balance, and commit() sends it. If money is lacking, the
 * order waits in unpaid_ as JSON. When the payment has succeeded, the callback in the constructor
 * turns the JSON back into an order and makes the same change again, so a paid order passes the
 * same checks as a fresh one.
 */
#include "businesspay/top/PostTopModel.h"

#include "events/BusinessPayEvent.h"
#include "events/RechargeEvent.h"
#include "services/membership/AccountBalance.h"
#include "ui/alerts/HintText.h"
#include "ui/alerts/Hints.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// commit() sends these numbers to the server as "opType", so they must not be renumbered.
enum OpType { NEW_TOP = 1, CHANGED_TOP = 2 };

// The model finds these failures itself but gives them the code of a server refusal, the one that
// PostTopScreen::loadFailed() tells apart from an unsteady network.
const Failure STATE_HAS_CHANGED{ResultCode::FAIL_OTHER_SERVER, "置顶状态已变化，请返回查看"};
const Failure START_HAS_PASSED{ResultCode::FAIL_OTHER_SERVER, "置顶开始日期已过，请返回查看"};
const Failure PRICE_HAS_RISEN{ResultCode::FAIL_OTHER_SERVER, "置顶价格已上涨，请返回查看"};
const Failure COUPON_IS_SPENT{ResultCode::FAIL_OTHER_SERVER, "优惠劵已不能使用，请重新选择"};

// Returns why the order is no longer possible; nullopt if it still is.
std::optional<Failure> objectionTo(const TopOrder& order, const TopState& state) {
  // A new order needs an unpinned post and a change needs a pinned one. If the post was pinned
  // elsewhere after the screen opened, isPinned() is true while isChange is false, and the order
  // is refused.
  if (state.isPinned() != order.isChange) return STATE_HAS_CHANGED;
  // A plan can start tomorrow at the earliest. This matters for orders that waited for a payment:
  // a plan that starts on the 10th still passes on the 9th, but no longer on the 10th.
  if (order.data.plan && order.data.plan->start <= TimeShift::today()) return START_HAS_PASSED;
  return std::nullopt;
}

// An empty optional compares as less than any amount, so the one comparison refuses both a missing
// price and a negative one. A price of zero is accepted.
std::optional<Money> priceOf(const Json& yuan) {
  const std::optional<Money> price = yuan.yuan();
  return price >= Money() ? price : std::nullopt;
}

// Skips offers that lack a duration, a price or a key.
std::optional<TopOffers> offersOf(const Json& data) {
  if (!data.isObject()) return std::nullopt;
  // Lists that end up empty are still a valid answer. The screen decides what to show then.
  TopOffers offers;
  for (const Json& offer : data["rtTop"].items())
    if (const auto price = priceOf(offer["price"]); price && offer["period"].toInt() > 0)
      offers.rtTop.append({offer["period"].toInt(), *price});
  // A plan offer has no price here, since the price depends on the chosen days. readCost()
  // requests it.
  for (const Json& plan : data["planTop"].items())
    if (!plan["key"].text().isEmpty()) offers.planTop.append({plan["key"].text(), plan["value"].text()});
  // A missing "posttime" becomes 0, for which FreePostTopView shows no deadline.
  for (const Json& chance : data["freeTop"].items())
    if (chance["hour"].toInt() > 0)
      offers.freeTop.append(
          {chance["hour"].toInt(), chance["num"].text(), chance["posttime"].wholeNumber().value_or(0)});
  return offers;
}

// Missing values do not make the answer fail: the type becomes -1 and a time becomes 0, which the
// state screen shows as "--".
std::optional<TopState> stateOf(const Json& data) {
  if (!data.isObject()) return std::nullopt;
  const auto time = [&](const char* key) { return data[key].wholeNumber().value_or(0); };
  // These values are assigned by position, so their order must match the fields of TopState.
  return TopState{data["toptype"].toInt(-1), data["cateDesc"].text(), data["dispDateMsg"].text(),
                  time("startTime"),         time("projectTime"),     time("endTime"),
                  data["msg"].text(),        data["cancelMsg"].text()};
}

// What the balance must cover: a total of 50 yuan with coupons worth 20 leaves 30. The result can
// be zero or less if the coupons cover the whole price.
Money dueOf(const TopOrder& order) {
  return order.data.totalMoney - order.data.coupons.value;
}

// wishOf() converts an order to JSON, the "wish" that OpenOrders stores until the purchase has ended. orderOf()
// converts it back, but without `listing` and `channel`.
QJsonObject wishOf(const TopOrder& order) {
  const HousePromotionData& state = order.post.state;
  const CreateTopDataVO& data = order.data;
  // Amounts are stored as whole fen, so 12.50 yuan becomes 1250 and nothing is lost by rounding.
  // orderOf() must read the same keys in the same units.
  QJsonObject wish{{"postId", state.postid},
                   {"title", state.posttitle},
                   {"stateId", state.currentstateid},
                   {"isChange", order.isChange},
                   {"topType", data.topType},
                   {"setHour", data.setHour},
                   {"totalMoney", data.totalMoney.fen()},
                   {"couponAmount", data.coupons.value.fen()},
                   {"couponPasswords", QJsonArray::fromStringList(data.coupons.codes)}};
  // The key "plan" exists only for orders with a plan. orderOf() goes by its presence, and the
  // price, the coupon kind and the start day are all checked according to data.plan.
  if (data.plan)
    wish["plan"] = QJsonObject{{"key", data.plan->key},
                               {"start", data.plan->start.toString(Qt::ISODate)},
                               {"end", data.plan->end.toString(Qt::ISODate)}};
  return wish;
}

TopOrder orderOf(const Json& wish) {
  // An amount that is missing from the stored order is read as zero.
  const auto money = [&](const char* key) { return wish[key].fen().value_or(Money()); };
  const auto day = [&](const char* key) { return QDate::fromString(wish["plan"][key].text(), Qt::ISODate); };
  TopOrder order;
  order.post.state.postid = wish["postId"].text();
  order.post.state.posttitle = wish["title"].text();
  // The state id has to survive the storage, since getInfo() and commit() send it to the server.
  order.post.state.currentstateid = wish["stateId"].toInt();
  order.isChange = wish["isChange"].flag();
  order.data = {.topType = TopType(wish["topType"].toInt()),
                .setHour = wish["setHour"].toInt(),
                .totalMoney = money("totalMoney"),
                .coupons = {wish["couponPasswords"].list(&Json::text), money("couponAmount")}};
  if (wish["plan"].isObject()) order.data.plan = {wish["plan"]["key"].text(), day("start"), day("end")};
  return order;
}

}  // namespace

PostTopModel::PostTopModel()
    : unpaid_({.name = "top",
               .sell =
                   [](const Json& wish) {
                     // Runs with a stored order after its payment has come in, possibly long after
                     // the screen was closed. That is why everything needed for the order comes
                     // from the JSON.
                     const TopOrder order = orderOf(wish);
                     showPassingHint(QString("“%1”充值成功，正在置顶").arg(nameForHint(order.post.state.posttitle)),
                                     true);
                     // Makes the whole change again instead of calling commit() directly, so a
                     // price that rose or a post that was pinned during the payment is still
                     // noticed.
                     Changes::instance().make(PostTopEvent::UPLOAD_POST_TOP_DATA, order);
                   },
               .paymentFailed = [] { showPassingHint("支付失败", false); }}) {
  using namespace PostTopEvent;
  // This request and the next use the same call. Only the reader differs: one takes the offers
  // from the answer, the other the present pinning.
  serve(GET_CREATE_POST_TOP_DATA, [this](const Promoted& post, auto answer) { getInfo(post).read(offersOf, answer); });
  serve(GET_STATE_POST_TOP_DATA, [this](const Promoted& post, auto answer) { getInfo(post).read(stateOf, answer); });
  // The two requests for changing a pinned post differ only in the type sent. Each handler keeps
  // its own copy of it, since it is called after this loop has ended.
  for (const auto& [request, type] :
       {std::pair(GET_CHANGE_IMMEDIATE_POST_TOP_DATA, IMMEDIATE_TOP), {GET_CHANGE_PLAN_POST_TOP_DATA, PLAN_TOP}})
    serve(request,
          [this, type = type](const Promoted& post, auto answer) { getHours(post, type).read(offersOf, answer); });
  serve(GET_POST_TOP_MONEY, [this](const PlanQuery& asked, auto answer) { readCost(asked, answer); });
  defineChanges();
}

// An order to pin goes through findObjection() and findShortfall() before commit(). Unpinning
// needs neither, as it costs nothing and depends on no price.
void PostTopModel::defineChanges() {
  using namespace PostTopEvent;
  // Both changes announce the post's id, and an open PostTopScreen for that post closes when it
  // hears it.
  const auto changed = [this](const Promoted& post) { broadcast(BusinessPayEvent::TOP_COMMIT, post.id()); };
  Changes::instance()
      .define(UPLOAD_POST_TOP_DATA,
              [this](const TopOrder& order, const Reply<Nothing>& reply) {
                // Called before the request leaves, so OpenOrders knows of the attempt even if no
                // answer arrives.
                unpaid_.spend(order.post.id(), wishOf(order));
                commit(order, reply);
              })
      .to([](const TopOrder& order) {
        return ChangeTarget{order.post.id(), order.post.state.posttitle, {}, dueOf(order)};
      })
      // Check the order again: since the screen was opened, the price may have risen, or the post may have been pinned.
      .after([this](const TopOrder& order, const Reply<Nothing>& ready) {
        unpaid_.choose(order.post.id(), wishOf(order));
        findObjection(order, ready);
      })
      .payingFirst([this](const TopOrder& order, const auto& found) { findShortfall(order, found); })
      .then([changed](const TopOrder& order, Nothing) { changed(order.post); })
      .undoing(DELETE_POST_TOP)
      .reporting([this](const TopOrder& order, bool isDone) {
        // The post is pinned now, so cancel its other orders that still wait for a payment. If the merchant pays for
        // one nevertheless, the money stays in their account.
        if (isDone) unpaid_.drop(order.post.id());
        // Unlike drop(), this is called for a failed order, too.
        unpaid_.ended(order.post.id(), wishOf(order), isDone);
      })
      .saying([](auto&, auto&) { return PINNED; })
      .orSaying(UNSTEADY_NETWORK);
  Changes::instance()
      .define(DELETE_POST_TOP,
              [this](const Promoted& post, const Reply<Nothing>& reply) {
                // Cancel waiting orders before unpinning. A waiting order for a new pinning would
                // pass objectionTo() once the post is unpinned, so a late payment would pin it
                // again.
                unpaid_.drop(post.id());
                // "topType" carries the state id that the post had when the screen was opened, not
                // a newly chosen type.
                web_.post("/business/top/canceltop", {{"infoId", post.id()},
                                                      {"topType", post.state.currentstateid},
                                                      {"smsInput", ""},
                                                      {"imei", buyersImei()}})
                    .changing()
                    .confirm(reply);
              })
      .to(&Promoted::thing)
      .then([changed](const Promoted& post, Nothing) { changed(post); })
      .reporting([this](const Promoted& post, bool) { unpaid_.ended(post.id(), {}, false); })
      .repeatable()
      .undoing(UPLOAD_POST_TOP_DATA)
      .orSaying(UNSTEADY_NETWORK);
}

// Replies with a function that opens the pay page if the merchant has to pay first, with an empty function if not, and
// with a failure if the balance is unknown or a coupon can no longer be used. Reads the balance for each order, since
// other purchases spend it, too. If a payment comes in during the check, the merchant is not asked to pay again.
void PostTopModel::findShortfall(const TopOrder& order, const Reply<ChangeKind::Opening>& reply) {
  const Money due = dueOf(order);
  const ChangeKind::Opening nothing;
  // Free orders and orders fully covered by coupons need no balance, so a balance that cannot be
  // read does not stop them.
  if (due <= Money()) return reply(nothing);
  // The state of the payments is noted before the balance is requested. If it were noted in the
  // answer, a payment that arrived in between would go unnoticed.
  readBalance([=, this, paymentsKnown = unpaid_.payments()](const Outcome<Money>& balance) {
    if (!balance) return reply(balance.failure());
    if (*balance >= due) return reply(nothing);
    // Only the difference is asked for: with 30 yuan due and a balance of 12, the pay page opens
    // for 18, passed on as 1800 fen. The stored order keeps the full 30.
    const ChangeKind::Opening pay = [=, this, lacking = due - *balance] {
      // The order is stored only when the pay page is about to open, not while the checks run.
      const QString number = unpaid_.add(order.post.id(), {order.post.id(), due, wishOf(order)});
      // The number links the payment to the stored order. Without it the merchant would pay for an
      // order that could not be found again, so no pay page opens.
      if (number.isEmpty()) return showWarning("存储空间不足，无法充值");
      broadcast(BusinessPayEvent::SHOW_RECHARGE, RechargeOrder{lacking.fen(), number});
    };
    // Do not ask for a payment if a coupon of the order can no longer be used.
    checkCoupons(order, [=, this](const Outcome<Nothing>& known) {
      // A difference means that the balance read above may be out of date, so `lacking` could be
      // too high.
      if (paymentsKnown != unpaid_.payments()) return reply(nothing);
      known ? reply(pay) : reply(known.failure());
    });
  });
}

// Replies with a failure if the order is no longer possible or costs more by now, or if that cannot be checked.
void PostTopModel::findObjection(const TopOrder& order, const Reply<Nothing>& reply) {
  // The price is requested only if the state allows the order, so a changed state is reported
  // rather than a changed price.
  readState(order.post, [=, this](const Outcome<TopState>& state) {
    if (!state) return reply(state.failure());
    if (const auto objection = objectionTo(order, *state)) return reply(*objection);
    // totalMoney is the price that the merchant has seen. If that was 50 yuan, a present price of
    // 60 is refused, while 50 or 40 passes. commit() sends no total, so the comparison has to
    // happen here.
    readPrice(order, [=](const Outcome<Money>& price) {
      if (!price) return reply(price.failure());
      *price > order.data.totalMoney ? reply(PRICE_HAS_RISEN) : reply(Nothing());
    });
  });
}

void PostTopModel::checkCoupons(const TopOrder& order, const Reply<Nothing>& reply) {
  // The lambda below copies the list itself, although `codes` is a reference. It needs its own
  // copy because the answer may come after `order` is gone.
  const QStringList& codes = order.data.coupons.codes;
  if (codes.isEmpty()) return reply(Nothing());
  // The kind must be the one with which the panels add their coupon rows, or the codes would be
  // looked up among coupons for another purpose.
  const auto kind = order.data.plan ? ReqCouponInfoVO::COUPONTYPE_JHZD : ReqCouponInfoVO::COUPONTYPE_LJZD;
  const ReqCouponInfoVO purpose{order.post.id(), ReqCouponInfoVO::ADSOURCE_ZD, kind};
  readCouponCodes(web_, userInfo->selfUid, purpose, [=](const Outcome<QStringList>& his) {
    if (!his) return reply(his.failure());
    // One missing code refuses the whole order: with the codes A and B chosen and only A still
    // listed, the amount deducted for both would be wrong.
    const bool areHis = std::ranges::all_of(codes, [&](const QString& code) { return his->contains(code); });
    areHis ? reply(Nothing()) : reply(COUPON_IS_SPENT);
  });
}

void PostTopModel::readBalance(const Reply<Money>& reply) {
  // The answer can fail, or succeed without an amount. Both become a failure and not a balance of
  // zero, for which the merchant would be asked to pay the full amount due.
  const auto take = [reply](const Outcome<std::optional<Money>>& balance) {
    const Failure unknown{ResultCode::FAIL_OTHER_SERVER, "信息加载失败"};
    balance&&* balance ? reply(**balance) : reply(unknown);
  };
  getAccountBalance(relay_, take, RelayCalls::ANSWER_MS);
}

// Works in two steps: the relay tells how the post is pinned now, then the web server gives the
// details for that state. The state id in `post` is not used, since it dates from when the screen
// was opened.
void PostTopModel::readState(const Promoted& post, const Reply<TopState>& reply) {
  const auto kindOf = [](const Json& states) { return states["top"]["stateId"].wholeNumber(); };
  relay_
      .get(Config::WF_SERVER_URL() + "/business/getstate",
           {{"source", Config::clientType}, {"uid", userInfo->selfUid}, {"infoid", post.id()}})
      .within(RelayCalls::ANSWER_MS)
      .read(kindOf, [=, this](const Outcome<qint64>& kind) {
        if (!kind) return reply(kind.failure());
        // A default TopState stands for an unpinned post, which has no details to request.
        if (*kind == HousePromotionData::NOT_PINNED) return reply(TopState());
        const auto take = [kind = int(*kind)](const Json& data) {
          std::optional<TopState> state = stateOf(data);
          // Take the type from the first answer. This one may lack it, and a post without a type would count as not
          // pinned.
          if (state) state->toptype = kind;
          return state;
        };
        web_.get("/business/top/getinfo", {{"infoid", post.id()}, {"stateId", *kind}})
            .within(WebCalls::ANSWER_MS)
            .read(take, reply);
      });
}

// Uses the state id known to the screen, in contrast to readState(). The caller adds the deadline
// and the reader to the returned call.
Call PostTopModel::getInfo(const Promoted& post) {
  return web_.get("/business/top/getinfo", {{"infoid", post.id()}, {"stateId", post.state.currentstateid}});
}

Call PostTopModel::getHours(const Promoted& post, TopType type) {
  return web_.get("/business/top/gethourlist", {{"infoId", post.id()}, {"topType", type}});
}

void PostTopModel::readCost(const PlanQuery& asked, const Reply<Money>& reply, qint64 deadlineMs) {
  // The days are sent as milliseconds. A missing or negative cost gives no price rather than a
  // price of zero.
  const auto& [post, plan] = asked;
  web_.get("/business/top/getcost", {{"infoid", post.id()},
                                     {"st", TopPlan::millisecondsOf(plan.start)},
                                     {"et", TopPlan::millisecondsOf(plan.end)},
                                     {"t", plan.key}})
      .within(deadlineMs)
      .read([](const Json& data) { return priceOf(data["cost"]); }, reply);
}

// Requests the present price of the order. The deadline is short, since the merchant's purchase waits for the price.
void PostTopModel::readPrice(const TopOrder& order, const Reply<Money>& reply) {
  // The price comes from the same source as on the screen: a plan asks for its cost, a new
  // immediate order looks into the general offers, and a changed one into the list of hours.
  const CreateTopDataVO& chosen = order.data;
  if (chosen.topType == FREE_TOP) return reply(Money());
  if (chosen.plan) return readCost({order.post, *chosen.plan}, reply, WebCalls::ANSWER_MS);
  const auto priceIn = [hours = chosen.setHour](const Json& data) -> std::optional<Money> {
    // Finds the offer with the ordered duration. If 48 hours were ordered and only 24 and 72 are
    // offered now, there is no price, and the order is not sent.
    for (const Json& offer : data["rtTop"].items())
      if (offer["period"].toInt() == hours) return priceOf(offer["price"]);
    return std::nullopt;
  };
  (order.isChange ? getHours(order.post, IMMEDIATE_TOP) : getInfo(order.post))
      .within(WebCalls::ANSWER_MS)
      .read(priceIn, reply);
}

// Optional fields are left out when they do not apply, instead of being sent empty.
void PostTopModel::commit(const TopOrder& order, const Reply<Nothing>& reply) {
  const CreateTopDataVO& data = order.data;
  Parameters fields{{"setHour", data.setHour}};
  if (data.plan)
    fields += Parameters{{"startTime", TopPlan::millisecondsOf(data.plan->start)},
                         {"endTime", TopPlan::millisecondsOf(data.plan->end)},
                         {"planType", data.plan->key}};
  if (data.coupons.value != Money()) fields += Parameter("couponAmount", data.coupons.value);
  // The codes go out as one field, so A and B become "A,B".
  if (!data.coupons.codes.empty()) fields += Parameter("couponPasswords", data.coupons.codes.join(','));
  fields += Parameters{{"topType", data.topType}, {"opType", order.isChange ? CHANGED_TOP : NEW_TOP}};
  if (const QString imei = buyersImei(); !imei.isEmpty()) fields += Parameter("imei", imei);
  fields += Parameters{
      {"userId", userInfo->selfUid}, {"infoId", order.post.id()}, {"stateId", order.post.state.currentstateid}};
  web_.post("/business/top/topcommit", fields).changing().confirm(reply);
}

}  // namespace velmora
