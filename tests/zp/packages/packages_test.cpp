/*
 * Buys résumé packages from the recruiter's search and follows the money through balance, pay page
 * and purchase. If the balance covers the price, the package is bought at once; otherwise the pay
 * page opens for the difference, and the payment's result, matched by its order number, sets off
 * the purchase. Tests delay, refuse or drop single replies, or restart the app in between, and
 * then compare the purchases that reached the server. The rule behind them is that one order leads
 * to one package, and that money not spent stays in the balance. Prices and balances are chosen so
 * that each sum can be told apart.
 */
#include "../search/Searching.h"
#include "localserver/chat/PayResults.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "runtime/TextField.h"
#include "ui/widgets/OptionalButtonsComponent.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

// The same words come as an alert or as a hint, depending on what covers the screen, so the tests
// ask for the one they expect.
constexpr char BOUGHT[] = "购买简历包成功，点击查看联系方式，立即获得这份简历吧！";
// This comes when a purchase has gone unanswered for a while; the tests allow 16 for it. It leaves
// open whether the package was bought.
constexpr char NO_ANSWER[] = "购买简历包还没有收到回复，请先查看结果，再决定是否重试";

class ResumePackages : public Searching {
 protected:
  void SetUp() override {
    Searching::SetUp();
    spendPoints();
    findCashiers();
  }
  // With points left, a download would use them and no package would be offered.
  void spendPoints() { server.get<localserver::ResumeSales>().pointsOf(recruiter()) = {0, 0}; }
  // The gift account is emptied as well, so that the given sum is all there is to spend.
  void setBalance(double yuan) {
    server.get<localserver::Posts>().balance(recruiter(), proto::vip::ACCOUNT_CASH) = yuan;
    server.get<localserver::Posts>().balance(recruiter(), proto::vip::ACCOUNT_GIFT) = 0;
    eye.allowOutsideChange(demo::RECRUITER.uid);
  }
  // The points of an earlier package are removed first, so this can be called repeatedly. The
  // package selected beforehand costs 300 yuan for 20 résumés and has the initnum 1020. With the
  // 226.5 yuan of most tests, 73.5 are lacking.
  void orderInTheSearch() {
    spendPoints();
    tap(icon("download_normal.png").nth(0));
    tap("立即购买");
  }
  // Waits for the pay page, and returns the order number that it has received.
  QString atThePayPage(Line line = Line::current()) {
    arriveAt("RechargeView", line);
    const QUrlQuery order(StandInWebEngine::newest->loaded.last().section("#paramstr@", 1));
    return order.queryItemValue("orderId");
  }
  // Orders a package and gets no answer, then orders another one, for which the balance lacks 73.5 yuan. Returns the
  // order number of the payment.
  QString orderTwice() {
    setBalance(300);
    orderInTheSearch();
    see(NO_ANSWER, 16);
    setBalance(226.5);
    orderInTheSearch();
    tap("确定");  // the app asks before it buys again, as the first order may have succeeded
    return atThePayPage();
  }
  // A successful payment adds the sum to the balance on the server; with paid set to false the app
  // is told of a failure. The wait lets the app handle the result.
  void pay(const QString& orderId, double yuan, bool paid = true) {
    server.get<localserver::Till>().settle(recruiter(), orderId, yuan, paid);
    wait(2);
  }
  // Every purchase request is listed, also those that were refused or never answered. Two entries
  // therefore need not mean two packages.
  QStringList bought() { return server["hire.buyresumepackage"].values("initnum"); }
};

TEST_F(ResumePackages, TheSecondOneIsPaidForAndBringsTheNumber) {
  setBalance(483.3);
  tap(hit(0));
  tap("查看联系方式");
  see("500元/38份简历");
  see("(13.2元/份)");
  see("(15元/份)");
  tap("500元/38份简历");
  // 500 minus 483.3 leaves 16.7 to pay. The prices per résumé are rounded to one decimal: 500 / 38
  // gives 13.2 and 300 / 20 gives 15.
  see("您的推广余额剩余483.3元,只需再支付16.7元");
  tap("立即购买");
  const QString order = atThePayPage();
  EXPECT_TRUE(order.startsWith("ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview_tembrok_0618-"));
  EXPECT_TRUE(StandInWebEngine::newest->loaded.last().endsWith("orderMoney=16.7&orderId=" + order + "&merId=1104"));
  server["hire.buyresumepackage"].next().late(1000);  // the pay page has closed by then
  pay(order, 16.7);
  EXPECT_EQ(bought(), QStringList{"1038"});
  EXPECT_EQ(alert(), BOUGHT);
  tap("确定");

  tap("查看联系方式");
  tap("下载简历");
  tap("确定");
  const localserver::Resume& resume =
      *server.get<localserver::Resumes>().find(server["hire.downloadresume"].values("rid").last().toLongLong());
  see(resume.phone);
  EXPECT_EQ(server["hire.downloadresume"].values("downType"), QStringList{"2"});
  back();
  // The package brought 38 points and the download took one.
  see("可用简历点数：37");
  EXPECT_TRUE(shows(icon("call_normal.png")));
  back();
  openInbox();
  EXPECT_FALSE(shows(resume.name));
  tap("下载");
  see(resume.name);
}

TEST_F(ResumePackages, OnlyTheLastThatHeHasOrderedIsBought) {
  orderInTheSearch();
  const QString replaced = atThePayPage();
  back();
  tap(hit(1));
  tap("查看联系方式");
  tap(icon("radioNormal.png").nth(1));
  tap("立即购买");
  const QString order = atThePayPage();
  // The second order has replaced this one, so its payment just raises the balance from 226.5 to
  // 300 yuan, and the open pay page stays.
  pay(replaced, 73.5);
  see("充值成功余额300元");
  EXPECT_EQ(screen(), "RechargeView");
  EXPECT_EQ(bought(), QStringList());

  // The package is bought although its screen is closed. A second payment for it buys nothing.
  while (screen() != "ZPResumeSearchView") ASSERT_TRUE(back());
  pay(order, 1000);
  EXPECT_EQ(alert(), BOUGHT);
  tap("确定");
  pay(order, 1000);
  see("充值成功余额");
  EXPECT_EQ(bought(), QStringList{"1100"});
}

TEST_F(ResumePackages, AnOfferThatALatePaymentHasSettledIsTakenAway) {
  orderInTheSearch();
  const QString order = atThePayPage();
  back();
  tap(icon("download_normal.png").nth(0));
  see("立即购买");
  pay(order, 73.5);
  // The pop-up now has a single button. Had the old offer stayed, he could have bought a second
  // package by mistake.
  EXPECT_EQ(popUp(), QStringList({BOUGHT, "确定"}));
}

TEST_F(ResumePackages, APurchaseThatEndsLateTakesNothingFromHim) {
  orderInTheSearch();
  const QString order = atThePayPage();
  server["hire.buyresumepackage"].hold();
  pay(order, 73.5);
  back();
  const auto panel = std::make_shared<OptionalButtonsComponent>();
  panel->offer({{1, "北京"}}, [](int) {});
  panel->show();
  server["hire.buyresumepackage"].release();
  // The result comes as a hint because an alert would cover the panel. The tap proves that the
  // panel can still be used.
  EXPECT_EQ(hint(), BOUGHT);
  tap("北京");
}

TEST_F(ResumePackages, APurchaseThatEndsBelowAScreenThatHasOpenedByItselfLeavesThatAlone) {
  orderInTheSearch();
  const QString order = atThePayPage();
  server["hire.buyresumepackage"].hold();
  // The till is used directly, since the test must go on at the moment the purchase is held and
  // not after the wait in pay().
  server.get<localserver::Till>().settle(recruiter(), order, 73.5, true);
  waitUntil([this] { return server["hire.buyresumepackage"].held() > 0; });
  Framework::getInstance().broadcast(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT);
  arriveAt("ZPJobseekerView");
  server["hire.buyresumepackage"].release();
  EXPECT_EQ(hint(), BOUGHT);
  EXPECT_EQ(alert(), "");
}

TEST_F(ResumePackages, WhoHasPaidIsOfferedTheLostOneAlsoWhereHeHasGoneOn) {
  orderInTheSearch();
  const QString order = atThePayPage();
  const auto purchase = server["hire.buyresumepackage"].next();
  // Both calls go to the same request, so one purchase is late as well as refused.
  purchase.hold();
  purchase.refuse();
  pay(order, 73.5);
  back();
  server["hire.buyresumepackage"].release();
  tap("再次购买");
  see(BOUGHT);
  // The first entry is the refused purchase, the second the one he asked for with 再次购买.
  EXPECT_EQ(bought(), QStringList({"1020", "1020"}));
}

TEST_F(ResumePackages, NoSecondOneIsBoughtWhileTheFirstIsUnderWay) {
  setBalance(5000);
  server["hire.buyresumepackage"].hold();
  orderInTheSearch();
  see(NO_ANSWER, 16);
  // The scripted offer lets him order again while the first purchase is held. That order must join
  // the one under way and send no request of its own.
  server["hire.downloadconfirm1"].next().say(
      R"({"resultcode":-99,"result":{"paylist":[{"money":300,"num":20,"initnum":1020}],"balanceremain":5000}})");
  orderInTheSearch();
  server["hire.buyresumepackage"].release();
  see(BOUGHT);
  EXPECT_EQ(bought(), QStringList{"1020"});
}

TEST_F(ResumePackages, WhoHasPaidInElsewhereIsAskedForNoMore) {
  setBalance(226.5);
  tap(icon("download_normal.png").nth(0));
  // The offer was made while 73.5 yuan were lacking. The balance has to be read again at the tap,
  // or he would be sent to pay for nothing.
  setBalance(1000);
  tap("立即购买");
  see(BOUGHT);
  EXPECT_EQ(bought(), QStringList("1020"));
}

TEST_F(ResumePackages, AfterALostAnswerHeIsAskedBeforeAnotherIsBought) {
  setBalance(5000);
  // A refusal is a definite answer, so the next order goes ahead without a question. Silence is
  // not, and has to be remembered.
  server["hire.buyresumepackage"].next().refuse(-1, "");
  orderInTheSearch();
  EXPECT_EQ(hint(), "购买简历包失败，请稍后再试");
  server["hire.buyresumepackage"].next().silent();
  orderInTheSearch();
  see(NO_ANSWER, 16);
  back();

  // After the unanswered purchase, the app asks before it buys another package: even a larger one, and after a restart.
  restart();
  setBalance(226.5);
  findCashiers();
  tap(icon("download_normal.png").nth(0));
  tap("500元/38份简历");
  tap("立即购买");
  EXPECT_TRUE(alert().endsWith("购买简历包没有收到回复，可能已经成功。确定仍要购买简历包（共500元）吗？"));
  EXPECT_NE(screen(), "RechargeView") << "he may want none";
  tap("确定");
  // 500 minus 226.5 leaves 273.5. The refused and the unanswered purchase are the first two
  // entries in the list below.
  pay(atThePayPage(), 273.5);
  see(BOUGHT);
  EXPECT_EQ(bought(), QStringList({"1020", "1020", "1038"}));
}

TEST_F(ResumePackages, WhoHasSaidYesAndPaysAtHisBankIsNotAskedAgain) {
  server["hire.buyresumepackage"].next().silent();
  const QString order = orderTwice();
  // Wait until the app gives up the first order. The second one, for which the recruiter is paying, must stay.
  wait(130);
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  restart();
  // The order and his consent must both outlast the restart, for the payment arrives in a new
  // session and buys without asking.
  pay(order, 73.5);
  EXPECT_EQ(alert(), BOUGHT);
  EXPECT_EQ(bought(), QStringList({"1020", "1020"}));
}

TEST_F(ResumePackages, WhoIsAboutToPayForASecondOneWhenTheFirstComesKeepsHisMoney) {
  server["hire.buyresumepackage"].next().hold();
  const QString order = orderTwice();
  server["hire.buyresumepackage"].release();
  see(BOUGHT);
  // The first package came after all, so this payment stays in the balance: 226.5 + 73.5 = 300.
  pay(order, 73.5);
  see("充值成功余额300元");
  EXPECT_EQ(bought(), QStringList{"1020"});
}

TEST_F(ResumePackages, WhoPaysForASecondOneBecauseTheFirstWasLateGetsItThoughThatIsRefused) {
  orderInTheSearch();
  const QString first = atThePayPage();
  const auto purchase = server["hire.buyresumepackage"].next();
  purchase.hold();
  purchase.refuse();
  pay(first, 73.5);
  see(NO_ANSWER, 16);
  readHints();
  // The first payment had raised the balance to 300, which would cover the next order without a
  // pay page.
  setBalance(226.5);
  orderInTheSearch();
  tap("确定");
  const QString second = atThePayPage();
  // The first purchase is refused while he is paying for the second. Unlike a success, this must
  // not cancel the second order.
  server["hire.buyresumepackage"].release();
  wait(2);
  pay(second, 73.5);
  wait(3);
  EXPECT_EQ(bought(), QStringList({"1020", "1020"})) << alert().toStdString() << hint().toStdString();
}

TEST_F(ResumePackages, ALateAnswerTakesThePlaceOfTheWordsThatNoneHasCome) {
  for (const bool isPutAway : {false, true}) {
    orderInTheSearch();
    const QString order = atThePayPage();
    server["hire.buyresumepackage"].next().hold();
    pay(order, 73.5);
    see(NO_ANSWER, 16);
    wait(READING);
    // This hint outlasts the usual reading time. While it is still shown, the answer replaces it
    // with an alert; once it has been put away, the answer comes as a hint itself.
    EXPECT_EQ(hint(), NO_ANSWER);
    if (isPutAway) readHints();
    server["hire.buyresumepackage"].release();
    EXPECT_EQ(hint(), isPutAway ? BOUGHT : "");
    EXPECT_EQ(alert(), isPutAway ? "" : BOUGHT);
    if (!isPutAway) tap("确定");
    // The payment and the purchase have changed the balance, so the second turn starts again with
    // 73.5 yuan lacking.
    setBalance(226.5);
  }
}

TEST_F(ResumePackages, OneThatIsPaidForAndNotBoughtIsOfferedOnceMore) {
  orderInTheSearch();
  pay(atThePayPage(), 73.5, false);
  EXPECT_EQ(alert(), "抱歉，支付失败，请稍后再试");
  EXPECT_EQ(bought(), QStringList());
  tap("确定");

  orderInTheSearch();
  // Without next() the refusal holds until mend(), so the repeated purchase fails too and no third
  // one is offered.
  server["hire.buyresumepackage"].refuse();
  pay(atThePayPage(), 73.5);
  tap("再次购买");
  see("网络不稳定，请在电脑上再次尝试购买简历包。");
  EXPECT_EQ(bought(), QStringList({"1020", "1020"}));
  tap("确定");

  // The packages could not be bought, so the paid money is still in the balance, and is enough for the next order.
  server["hire.buyresumepackage"].mend();
  orderInTheSearch();
  EXPECT_EQ(hint(), BOUGHT);
  EXPECT_EQ(screen(), "ZPResumeSearchView");
}

TEST_F(ResumePackages, WhatHeBuysFromTheBalanceMeanwhileIsNotBoughtAgain) {
  orderInTheSearch();
  const QString order = atThePayPage();
  back();
  setBalance(726.5);
  orderInTheSearch();
  see(BOUGHT);
  // This reports a result without touching the balance, unlike pay(). The balance is 726.5 - 300 =
  // 426.5, and the order counts as settled by the purchase made meanwhile.
  server.get<localserver::PayResults>().report(demo::RECRUITER.uid, order, 500);
  see("充值成功余额426.5元");
  EXPECT_EQ(bought(), QStringList{"1020"});
}

TEST_F(ResumePackages, WhoLacksMoneyStillReadsSoAndPaysTheRest) {
  orderInTheSearch();
  const QString order = atThePayPage();
  setBalance(226);
  pay(order, 73.5);
  // 226 + 73.5 = 299.5 is half a yuan short of the price, so nothing is bought and the next order
  // asks for just the 0.5.
  see("充值成功余额299.5元");
  EXPECT_EQ(bought(), QStringList());
  orderInTheSearch();
  pay(atThePayPage(), 0.5);
  see(BOUGHT);
  EXPECT_EQ(bought(), QStringList{"1020"});
}

TEST_F(ResumePackages, AResultThatIsRepeatedAfterARestartIsKnown) {
  auto& results = server.get<localserver::PayResults>();
  orderInTheSearch();
  setBalance(300);
  const QString charge = results.report(demo::RECRUITER.uid, atThePayPage(), 73.5);
  see(BOUGHT);
  restart();
  findCashiers();
  orderInTheSearch();
  atThePayPage();
  // The balance would now cover the open order. If the repeated result passed for a new one, a
  // second package would be bought.
  setBalance(1000);
  results.repeat(charge);
  wait(2);
  EXPECT_EQ(screen(), "RechargeView");
  EXPECT_EQ(bought(), QStringList{"1020"});
  // The repeated result must not add a second message to the list either.
  EXPECT_EQ(Framework::getInstance().bean<UserInfo>("userInfo")->systemMsgListData->count(), 1);
}

TEST_F(ResumePackages, AnEarlierPaymentThatFailsLeavesTheNextPageAlone) {
  orderInTheSearch();
  const QString earlier = atThePayPage();
  back();
  orderInTheSearch();
  const QString order = atThePayPage();
  // The failure belongs to an order that has been replaced. It may neither close the page of the
  // new one nor raise an alert over it.
  pay(earlier, 73.5, false);
  EXPECT_EQ(screen(), "RechargeView");
  EXPECT_EQ(alert(), "");
  pay(order, 73.5);
  EXPECT_EQ(alert(), BOUGHT);
}

TEST_F(ResumePackages, WhoPaysWhileTheAppHasEndedGetsThePackage) {
  orderInTheSearch();
  const QString order = atThePayPage();
  restart();
  // The purchase waits until the balance has been read. The order must therefore last through a
  // second restart, after which the balance is answered and the package bought.
  server["vip.get_account_balance"].hold();
  pay(order, 73.5);
  EXPECT_EQ(bought(), QStringList());
  server["vip.get_account_balance"].mend();
  restart();
  see(BOUGHT);
  EXPECT_EQ(bought(), QStringList{"1020"});
}

TEST_F(ResumePackages, WhoBuysAnotherInPlaceOfALateOneIsNotOfferedThatAfterwards) {
  orderInTheSearch();
  const QString order = atThePayPage();
  const auto purchase = server["hire.buyresumepackage"].next();
  purchase.hold();
  purchase.refuse(-1, "系统繁忙");
  pay(order, 73.5);
  setBalance(2000);
  tap(icon("download_normal.png").nth(0));
  tap("500元/38份简历");
  tap("立即购买");
  // The refusal of the first purchase arrives while the question about another one is open. His
  // yes settles the matter, so the first is not offered again afterwards.
  server["hire.buyresumepackage"].release();
  tap("确定");  // answers the question whether to buy another one
  see(BOUGHT);
  wait(READING);
  EXPECT_FALSE(shows("再次购买")) << alert().toStdString();
}

TEST_F(ResumePackages, WhoBuysWhileHisBalanceIsReadIsNotToldThatHeStillHasTheMoney) {
  orderInTheSearch();
  const QString order = atThePayPage();
  const localserver::Route balance = server["vip.get_account_balance"];
  balance.next().hold();
  pay(order, 73.5);
  orderInTheSearch();
  see(BOUGHT);
  // The balance had been asked for before the 300 yuan were spent. Its late reply may not tell him
  // that he still has them.
  balance.release();
  wait(1);
  EXPECT_FALSE(shows("充值成功余额300元"));
}

// The recruiter pays in the bank's app, and meanwhile the system ends Velmora.
TEST_F(ResumePackages, WhoseAppEndsAfterARefusalReadsWhereTheMoneyIs) {
  orderInTheSearch();
  const QString order = atThePayPage();
  server["hire.buyresumepackage"].next().refuse(-1, "系统繁忙");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  pay(order, 73.5);
  EXPECT_EQ(bought(), QStringList{"1020"});
  restart();
  // The refusal came while he was in another app, so he has not read it. After the restart he
  // learns that his money is in the balance: 226.5 + 73.5 = 300.
  see("充值成功余额300元");
}

TEST_F(ResumePackages, WhoWantsNoSecondOnePaysNothing) {
  setBalance(300);
  server["hire.buyresumepackage"].next().hold();
  orderInTheSearch();
  see(NO_ANSWER, 16);
  orderInTheSearch();
  server["hire.buyresumepackage"].release();
  see(BOUGHT);
  // The first package arrives while he is asked about a second. The question still stands, and his
  // no must lead neither to a purchase nor to the pay page.
  tap("取消");
  wait(2);
  EXPECT_EQ(screen(), "ZPResumeSearchView");
  EXPECT_EQ(bought(), QStringList{"1020"});
}

TEST_F(ResumePackages, MoneyThatComesWhileTheBalanceIsReadIsNotAskedForAgain) {
  setBalance(226.5);
  orderInTheSearch();
  const QString order = atThePayPage();
  back();
  const localserver::Route balance = server["vip.get_account_balance"];
  tap(icon("download_normal.png").nth(0));
  balance.next().hold();
  tap("立即购买");
  waitUntil([&] { return balance.held() == 1; });
  // The payment for the earlier order arrives between the tap and the reply with the balance. Both
  // paths could now buy, yet a single purchase may be sent and no pay page may open.
  pay(order, 73.5);
  balance.release();
  see(BOUGHT);
  wait(2);
  EXPECT_NE(screen(), "RechargeView");
  EXPECT_EQ(bought(), QStringList{"1020"});
}

TEST_F(ResumePackages, OnlyThoseThatCanBeReadAreOffered) {
  // An offer of 0 résumés is dropped, which also avoids a division by zero in the price per
  // résumé. Numbers sent as strings are accepted: 50 / 3 is shown as 16.7.
  server["hire.downloadconfirm1"].next().say(
      R"({"resultcode":-99,"result":{"paylist":[{"money":9,"num":0,"initnum":1},{"money":50,"num":"3","initnum":"7"}]}})");
  tap(icon("download_normal.png").nth(0));
  EXPECT_EQ(popUp().mid(1), QStringList({"50元/3份简历      ", "(16.7元/份)", "取消", "立即购买"}));
  tap("取消");
  // An empty list is treated as a server error, so no pop-up opens without a package to choose.
  server["hire.downloadconfirm1"].next().say(R"({"resultcode":-99,"result":{"paylist":[]}})");
  tap(icon("download_normal.png").nth(0));
  EXPECT_EQ(alert(), "服务器处理失败");
}

}  // namespace
}  // namespace velmora
