// Tests purchases that are paid for on the pay page. The merchant must get the thing once, or be told where the money
// is, no matter what fails or changes between the payment and the purchase.
#include "Doer.h"
#include "driver/actions/UserActions.h"
#include "localserver/line/IMServer.h"
#include "localserver/pay/Till.h"
#include "test_support/StandInWebEngine.h"

namespace velmora {
namespace {

const QStringList SHOPS{"/business/top/topcommit", "hire.buyresumepackage"};
// The calls at which the test breaks the connection, or makes the server stop answering. PURCHASE stands for the
// purchase itself. With DEARER, the server refuses the purchase instead, because the price has risen.
constexpr const char *PURCHASE = "", *DEARER = "dearer";
constexpr const char* MOMENTS[] = {"vip.get_account_balance",
                                   "/business/getstate",
                                   "/business/top/getinfo",
                                   "/business/top/getcost",
                                   "/business/top/gethourlist",
                                   PURCHASE,
                                   DEARER};

std::vector<UserAction> purchases() {
  std::vector<UserAction> all;
  std::ranges::copy_if(USER_ACTIONS, std::back_inserter(all),
                       [](const UserAction& action) { return SHOPS.contains(action.call); });
  return all;
}

class EachPayment : public Doer, public testing::WithParamInterface<std::tuple<UserAction, const char*, bool>> {
 protected:
  void setBalance(localserver::Person& merchant, double yuan) {
    server.get<localserver::Posts>().balance(merchant, proto::vip::ACCOUNT_CASH) = yuan;
    server.get<localserver::Posts>().balance(merchant, proto::vip::ACCOUNT_GIFT) = 0;
    eye.allowOutsideChange(merchant.uid);
  }
};

TEST_P(EachPayment, BringsTheThingOrHeReadsWhereTheMoneyIs) {
  const auto& [action, moment, isSilent] = GetParam();
  localserver::Person& merchant = person(action.merchant.uid);
  localserver::Till& till = server.get<localserver::Till>();
  const localserver::Route purchase = server[action.call];
  logIn(action.merchant);
  if (action.prepare) action.prepare(server);
  setBalance(merchant, 0);
  go(action.road);
  waitUntil([this] { return screen() == "RechargeView"; });
  const QUrlQuery order(StandInWebEngine::newest->loaded.last().section("#paramstr@", 1));
  const double yuan = order.queryItemValue("orderMoney").toDouble();
  ASSERT_GT(yuan, 0);
  heard.clear();

  const bool isDearer = moment == QString(DEARER);
  const localserver::Route held = server[*moment && !isDearer ? moment : action.call];
  isDearer ? purchase.refuse(-1, "价格已上涨") : isSilent ? held.silent() : held.next().hold();
  till.settle(merchant, order.queryItemValue("orderId"), yuan);
  const auto isBought = [&] { return till.yuanOf(merchant) < yuan; };
  if (!isDearer && !isSilent) {
    waitUntil([&] { return held.held() > 0 || isBought(); });
    if (held.held() == 0) return;  // the purchase was made without the call at which the connection was to break
    server.get<localserver::IMServer>().breakLines();
    if (held.held() > 0) held.release();
  }
  // After a broken connection, the app logs in again by itself, and completes the purchase. If the server does not
  // answer, the purchase may also wait for the merchant's next login.
  const QRegularExpression whereItIs(QString("余额[\\d.]+元|已充值成功|金额不会丢失") +
                                     (isSilent ? "|下次登录后继续" : ""));
  waitUntil([&] { return isBought() || !heard.filter(whereItIs).isEmpty(); }, 150);
  wait(5);
  EXPECT_EQ(till.yuanOf(merchant), isBought() ? 0 : yuan);
}

INSTANTIATE_TEST_SUITE_P(Paid, EachPayment,
                         testing::Combine(testing::ValuesIn(purchases()), testing::ValuesIn(MOMENTS), testing::Bool()));

}  // namespace
}  // namespace velmora
