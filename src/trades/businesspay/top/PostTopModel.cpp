#include "businesspay/top/PostTopModel.h"

#include "model/RechargeInfoVO.h"
#include "services/membership/AccountBalance.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr qint64 COMMIT_DEADLINE_MS = 50'000;
enum OpType { NEW_TOP = 1, CHANGED_TOP = 2 };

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
  showWarning(balance ? "充值成功余额" + balance->text() + "元" : balance.failure().text);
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
  serve(UPLOAD_POST_TOP_DATA, [this](const TopOrder& order, auto answer) { upload(order, answer); });
  serve(DELETE_POST_TOP, [this](const Promoted& post) -> Outcome<Nothing> {
    if (!commits_.begin(post)) return Failure{ResultCode::FAIL_CLIENT, Commits::STILL_RUNNING};
    write("canceltop", post,
          {{"infoId", post.id()}, {"topType", post.state.currentstateid}, {"smsInput", ""}, {"imei", buyersImei()}},
          "取消置顶成功");
    return Nothing();
  });
}

void PostTopModel::upload(const TopOrder& order, const Reply<std::optional<RechargeOrder>>& reply) {
  if (!commits_.begin(order.post)) return reply(Failure{ResultCode::FAIL_CLIENT, Commits::STILL_RUNNING});
  commitIfCovered(
      order, [reply] { reply(std::optional<RechargeOrder>()); },
      [this, order, reply](const Outcome<Money>& balance) {
        if (!balance) return reply(balance.failure());
        const QString orderID = order.post.id() + '-' + QString::number(Clock::instance().now());
        unpaid_[orderID] = order;
        reply(std::optional(RechargeOrder{(dueOf(order) - *balance).fen(), orderID}));
      });
}

void PostTopModel::resultZhiFu(const std::shared_ptr<RechargeInfoVO>& result) {
  if (result->succeeded()) ++payments_;
  if (!unpaid_.contains(result->order_id)) return;
  if (!result->succeeded()) return showWarning("支付失败");
  const std::optional<TopOrder> order = unpaid_.value(result->order_id);
  if (!order || !commits_.begin(order->post)) return readBalance(tellBalance);
  commitIfCovered(
      *order, [] {}, tellBalance);  // or it waits for the rest
}

// The balance is read for each order: other purchases spend it too.
void PostTopModel::commitIfCovered(const TopOrder& order, std::function<void()> covered, const Reply<Money>& lacking) {
  const auto decide = [=, this, paymentsKnown = payments_](const Outcome<Money>& balance) {
    if (balance && *balance >= dueOf(order)) return commit(order), covered();
    // This balance may be older than the last payment.
    if (paymentsKnown != payments_) return commitIfCovered(order, covered, lacking);
    commits_.end(order.post, Commits::UNSENT);
    lacking(balance);
  };
  dueOf(order) > Money() ? readBalance(decide) : decide(Money());
}

void PostTopModel::readBalance(const Reply<Money>& reply) {
  getAccountBalance(line_, [reply](const Outcome<Money>& balance) {
    reply(balance ? balance : Failure{balance.failure().code, "信息加载失败"});
  });
}

void PostTopModel::commit(const TopOrder& order) {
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
  write("topcommit", order.post, fields, "设置置顶成功");
}

void PostTopModel::write(const QString& name, const Promoted& post, const Parameters& fields, const QString& success) {
  // What is paid from now on for an earlier order of this post stays in the account.
  for (std::optional<TopOrder>& earlier : unpaid_)
    if (earlier && earlier->post.id() == post.id()) earlier.reset();

  web_.post("/business/top/" + name, fields)
      .within(COMMIT_DEADLINE_MS)
      .confirm([=, this](const Outcome<Nothing>& done) {
        commits_.end(post, done ? Commits::FINISHED : Commits::FAILED);
        done ? showSuccess(success) : showWarning(textOf(done.failure(), PostTopEvent::UNSTEADY_NETWORK));
      });
}

}  // namespace velmora
