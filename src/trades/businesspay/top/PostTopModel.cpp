#include "businesspay/top/PostTopModel.h"

#include "model/RechargeInfoVO.h"
#include "services/membership/AccountBalance.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

enum OpType { NEW_TOP = 1, CHANGED_TOP = 2 };

const Failure STATE_HAS_CHANGED{ResultCode::FAIL_OTHER_SERVER, "置顶状态已变化，请返回查看"};

std::optional<Money> priceOf(const Json& yuan) {
  const std::optional<Money> price = yuan.yuan();
  return price >= Money() ? price : std::nullopt;
}

// An offer whose length or price cannot be read is none.
std::optional<TopOffers> offersOf(const Json& data) {
  if (!data.isObject()) return std::nullopt;
  TopOffers offers;
  for (const Json& offer : data["rtTop"].items())
    if (const auto price = priceOf(offer["price"]); price && offer["period"].toInt() > 0)
      offers.rtTop.append({offer["period"].toInt(), *price});
  for (const Json& plan : data["planTop"].items())
    if (!plan["key"].text().isEmpty()) offers.planTop.append({plan["key"].text(), plan["value"].text()});
  for (const Json& chance : data["freeTop"].items())
    if (chance["hour"].toInt() > 0)
      offers.freeTop.append({chance["hour"].toInt(), chance["num"].text(), chance["posttime"].whole().value_or(0)});
  return offers;
}

std::optional<TopState> stateOf(const Json& data) {
  if (!data.isObject()) return std::nullopt;
  const auto time = [&](const char* key) { return data[key].whole().value_or(0); };
  return TopState{data["toptype"].toInt(-1), data["cateDesc"].text(), data["dispDateMsg"].text(),
                  time("startTime"),         time("projectTime"),     time("endTime"),
                  data["msg"].text(),        data["cancelMsg"].text()};
}

Money dueOf(const TopOrder& order) {
  return order.data.totalMoney - order.data.coupons.value;
}

void tellBalance(const Outcome<Money>& balance) {
  tellEnd(balance ? "充值成功余额" + balance->text() + "元" : balance.failure().text, bool(balance));
}

}  // namespace

PostTopModel::PostTopModel() {
  using namespace PostTopEvent;
  const auto info = [this](const Promoted& post) {
    return web_.get("/business/top/getinfo", {{"infoid", post.id()}, {"stateId", post.state.currentstateid}});
  };
  serve(GET_CREATE_POST_TOP_DATA, [info](const Promoted& post, auto answer) { info(post).read(offersOf, answer); });
  serve(GET_STATE_POST_TOP_DATA, [info](const Promoted& post, auto answer) { info(post).read(stateOf, answer); });
  for (const auto& [request, type] :
       {std::pair(GET_CHANGE_IMMEDIATE_POST_TOP_DATA, IMMEDIATE_TOP), {GET_CHANGE_PLAN_POST_TOP_DATA, PLAN_TOP}})
    serve(request, [this, type = type](const Promoted& post, auto answer) {
      web_.get("/business/top/gethourlist", {{"infoId", post.id()}, {"topType", type}}).read(offersOf, answer);
    });
  serve(GET_POST_TOP_MONEY, [this](const PlanQuery& asked, auto answer) {
    const auto& [post, plan] = asked;
    web_.get("/business/top/getcost", {{"infoid", post.id()},
                                       {"st", TopPlan::millisecondsOf(plan.start)},
                                       {"et", TopPlan::millisecondsOf(plan.end)},
                                       {"t", plan.key}})
        .read([](const Json& data) { return priceOf(data["cost"]); }, answer);
  });
  defineChanges();
}

// How a post is pinned before and after shows what became of an order to which no answer came.
void PostTopModel::defineChanges() {
  using namespace PostTopEvent;
  using Due = std::optional<RechargeOrder>;
  const auto changed = [this](const Promoted& post) {
    forgetUnpaid(post);
    broadcast(TOP_COMMIT, post.id());
  };
  Changes::instance()
      .define(UPLOAD_POST_TOP_DATA, [this](const TopOrder& order, const Reply<Due>& reply) { upload(order, reply); })
      .to([](const TopOrder& order) { return order.post.thing(); })
      .provedBy<TopState>(
          [this](const TopOrder& order, const Reply<TopState>& reply) {
            forgetUnpaid(order.post, &order);
            readState(order.post, reply);
          },
          [](const TopOrder&, const TopState& before, const TopState& after) {
            return after.isPinned() && after != before;
          })
      // An earlier order may have pinned the post meanwhile, or its place may have ended.
      .after([this](const TopOrder& order, const Reply<Nothing>& ready) {
        readState(order.post, [order, ready](const Outcome<TopState>& state) {
          state && state->isPinned() != order.isChange ? ready(STATE_HAS_CHANGED) : ready(Nothing());
        });
      })
      .then([changed](const TopOrder& order, const Due& due) {
        if (!due) changed(order.post);
      })
      .undoing(DELETE_POST_TOP)
      .reporting([](const TopOrder& order, bool) { order.post.refreshDetail(); })
      .saying([](const TopOrder&, const Due& due) {
        return due ? "还没有置顶，需先充值" + Money::fromFen(due->fen).text() + "元" : QString(PINNED);
      })
      .orSaying(UNSTEADY_NETWORK);
  Changes::instance()
      .define(DELETE_POST_TOP,
              [this](const Promoted& post, const Reply<Nothing>& reply) {
                forgetUnpaid(post);
                web_.post("/business/top/canceltop", {{"infoId", post.id()},
                                                      {"topType", post.state.currentstateid},
                                                      {"smsInput", ""},
                                                      {"imei", buyersImei()}})
                    .changing()
                    .confirm(reply);
              })
      .to(&Promoted::thing)
      .provedBy<TopState>([this](const Promoted& post, const auto& reply) { readState(post, reply); },
                          [](auto&, const TopState& state) { return !state.isPinned(); })
      .then([changed](const Promoted& post, Nothing) { changed(post); })
      .undoing(UPLOAD_POST_TOP_DATA)
      .reporting([](const Promoted& post, bool) { post.refreshDetail(); })
      .orSaying(UNSTEADY_NETWORK);
}

// The balance is read for each order: other purchases spend it too.
void PostTopModel::upload(const TopOrder& order, const Reply<std::optional<RechargeOrder>>& reply) {
  if (dueOf(order) <= Money()) return commit(order, reply);
  readBalance([=, this, paymentsKnown = payments_](const Outcome<Money>& balance) {
    if (balance && *balance >= dueOf(order)) return commit(order, reply);
    // This balance may be older than the last payment.
    if (paymentsKnown != payments_) return upload(order, reply);
    if (!balance) return reply(balance.failure());
    askForPayment(order, dueOf(order) - *balance, reply);
  });
}

// Nor is a payment asked for what cannot be had any more.
void PostTopModel::askForPayment(const TopOrder& order, Money lacking,
                                 const Reply<std::optional<RechargeOrder>>& reply) {
  readState(order.post, [=, this, paymentsKnown = payments_](const Outcome<TopState>& state) {
    if (paymentsKnown != payments_) return upload(order, reply);
    if (!state) return reply(Failure{ResultCode::FAIL_OTHER_SERVER});
    if (state->isPinned() != order.isChange) return reply(STATE_HAS_CHANGED);
    forgetUnpaid(order.post, &order);
    // Who taps again before the result of his payment has come is still at the same order.
    QString orderID = unpaid_.key(order);
    if (orderID.isEmpty()) orderID = order.post.id() + '-' + QString::number(Clock::instance().now());
    unpaid_[orderID] = order;
    reply(std::optional(RechargeOrder{lacking.fen(), orderID}));
  });
}

void PostTopModel::resultZhiFu(const std::shared_ptr<RechargeInfoVO>& result) {
  if (result->succeeded()) ++payments_;
  const QString id = result->order_id;
  if (!unpaid_.contains(id)) return;
  if (!result->succeeded()) {
    if (unpaid_[id]) tellEnd("支付失败", false);
    return;
  }
  readBalance([this, id](const Outcome<Money>& balance) {
    const std::optional<TopOrder> order = unpaid_.value(id);
    // Or it waits for the rest.
    if (!order || (balance && *balance < dueOf(*order))) return tellBalance(balance);
    tellEnd(QString("“%1”充值成功，正在置顶").arg(order->post.state.posttitle), true);
    Changes::instance().make(PostTopEvent::UPLOAD_POST_TOP_DATA, *order);
  });
}

void PostTopModel::forgetUnpaid(const Promoted& post, const TopOrder* butThis) {
  for (std::optional<TopOrder>& earlier : unpaid_)
    if (earlier && earlier->post.id() == post.id() && !(butThis && *earlier == *butThis)) earlier.reset();
}

void PostTopModel::readBalance(const Reply<Money>& reply) {
  getAccountBalance(relay_, [reply](const Outcome<std::optional<Money>>& balance) {
    const Failure unknown{ResultCode::FAIL_OTHER_SERVER, "信息加载失败"};
    balance&&* balance ? reply(**balance) : reply(unknown);
  });
}

void PostTopModel::readState(const Promoted& post, const Reply<TopState>& reply) {
  const auto kindOf = [](const Json& states) { return states["top"]["stateId"].whole(); };
  relay_
      .get(Config::WF_SERVER_URL() + "/business/getstate",
           {{"source", Config::clientType}, {"uid", userInfo->selfUid}, {"infoid", post.id()}})
      .read(kindOf, [=, this](const Outcome<qint64>& kind) {
        if (!kind) return reply(kind.failure());
        if (*kind == HousePromotionData::NOT_PINNED) return reply(TopState());
        web_.get("/business/top/getinfo", {{"infoid", post.id()}, {"stateId", *kind}}).read(stateOf, reply);
      });
}

void PostTopModel::commit(const TopOrder& order, const Reply<std::optional<RechargeOrder>>& reply) {
  const CreateTopDataVO& data = order.data;
  Parameters fields{{"setHour", data.setHour}};
  if (data.plan)
    fields += Parameters{{"startTime", TopPlan::millisecondsOf(data.plan->start)},
                         {"endTime", TopPlan::millisecondsOf(data.plan->end)},
                         {"planType", data.plan->key}};
  if (data.coupons.value != Money()) fields += Parameter("couponAmount", data.coupons.value);
  if (!data.coupons.codes.empty()) fields += Parameter("couponPasswords", data.coupons.codes.join(','));
  fields += Parameters{{"topType", data.topType}, {"opType", order.isChange ? CHANGED_TOP : NEW_TOP}};
  if (const QString imei = buyersImei(); !imei.isEmpty()) fields += Parameter("imei", imei);
  fields += Parameters{
      {"userId", userInfo->selfUid}, {"infoId", order.post.id()}, {"stateId", order.post.state.currentstateid}};
  web_.post("/business/top/topcommit", fields).changing().confirm([reply](const Outcome<Nothing>& done) {
    done ? reply(std::optional<RechargeOrder>()) : reply(done.failure());
  });
}

}  // namespace velmora
