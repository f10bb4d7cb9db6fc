/*
 * Drives the pinning of listings A and B through choice, balance check, pay page, payment result
 * and commit, with failures placed between these steps. Confirming makes the app read balance,
 * state and price; a shortfall leads to the pay page, and a settled payment resumes the order
 * without another tap. What is paid for is kept across restarts and logins. The tests stop this
 * chain with held answers and then check two things: the number and content of the commits, and
 * whether he reads where his money is when nothing was bought.
 */
#include "Paying.h"
#include "businesspay/top/TopPanels.h"
#include "localserver/chat/PayResults.h"
#include "localserver/line/IMServer.h"
#include "screens/pickers/TriDateSpinnerComponent.h"
#include "services/passport/PPUManager.h"
#include "sql/SQLConnect.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

// Tests of pinning a listing to the top. The preselected offer is 12 hours for 12.5 yuan.
class Pinning : public Paying {
 protected:
  void openTop(const QString& id) { open(id, "置顶"); }
  // Confirms the pin with a balance that is too low, and returns the order that the pay page received.
  QUrlQuery submitWith(double balance) {
    // The balance has to be set before the tap, which makes the app read it.
    setBalance(balance);
    tap("确认置顶");
    return atThePayPage();
  }
  QUrlQuery atThePayPage() {
    arriveAt("RechargeView");
    // The order is what follows the marker in the address of the page that was loaded last.
    return QUrlQuery(StandInWebEngine::newest->loaded.last().section("#paramstr@", 1));
  }
  // Settles exactly the sum that the order asks for. Tests of partial payments call settle
  // themselves with another sum.
  void pay(const QUrlQuery& order, bool paid = true) {
    till().settle(broker(), order.queryItemValue("orderId"), order.queryItemValue("orderMoney").toDouble(), paid);
  }
  // Starts at the detail of a pinned listing. Depending on the balance it ends with a commit or at
  // the pay page.
  void lengthen() {
    for (const char* caption : {"置顶中", "延长置顶", "确认置顶"}) tap(caption);
  }
  void pin() {
    openTop(A);
    setBalance(1000);
    tap("确认置顶");
    see("置顶中");
  }
  // Lengthens the pin (the time for which the post stays at the top of the site's list), waits until the app says that
  // no answer has come, and chooses three days instead.
  void lengthenAndChooseAgain() {
    lengthen();
    see("置顶还没有收到回复", 55);
    tap("置顶时长");
    tap("3天");
  }
  void leaveForTheDetail() {
    while (screen() != "EstateDetailView") ASSERT_TRUE(back());
  }
  // Returns the server's own record, so that an assignment changes what the app reads next, as if
  // it had been done on another device.
  localserver::Standing& standingOf(localserver::Id id) {
    return server.get<localserver::Posts>().standing(*localserver::Posts::find(broker(), id));
  }
  // Extends the pin of a post twice, and gets no answer. The app then cannot know whether either request has succeeded.
  void lengthenTwiceInVain() {
    commits().next(2).silent();
    lengthenAndChooseAgain();
    tap("确认置顶");
    tap("确定");
    see("置顶还没有收到回复", 55);
    // Lets enough time pass that neither request is still being waited for.
    wait(150);
  }
  void pickStart(int daysFromToday) {
    tap("开始日期");
    const QDate day = today().addDays(daysFromToday);
    // A range of a single day leaves the spinner no other choice, so confirming picks exactly that
    // day.
    get<TriDateSpinnerComponent>().dateSpinner1->setRange(day, day, day);
    tap("确定");
  }
  localserver::Route commits() { return server["/business/top/topcommit"]; }
};

TEST_F(Pinning, TheShortfallIsPaidAndThePostPinnedOnce) {
  openTop(A);
  tap("使用优惠劵");
  tap("2.5元");
  tap("确定");
  see("您使用了1张优惠劵抵扣2.5元");
  see("您设置的置顶总共花费12.5元");
  const QPointF button = get<Button>("确认置顶").toStage({10, 10});
  // After the coupon 12.5 - 2.5 = 10 yuan are due. With 9.99 in the account one fen is missing,
  // the smallest sum that can be asked for.
  const QUrlQuery order = submitWith(9.99);
  EXPECT_EQ(order.queryItemValue("orderMoney"), "0.01");
  // The text between the first pair of quotes is the secret that the page needs in its address.
  // The end of the test checks that it does not appear in the log.
  const QString cookie = PPUManager::getinstance().ppu.section('"', 1, 1);
  EXPECT_TRUE(StandInWebEngine::newest->loaded.last().contains("/pay/recharge.html?cookiestr@" + cookie + '#'));

  // A result for an order that this page did not make must not close it.
  till().settle(broker(), "another order", 0, false);
  wait(1);
  EXPECT_EQ(screen(), "RechargeView");

  // While the commit is held, a touch on the button and a repeated payment result both arrive. The
  // single coupon amount below proves that neither led to a second commit.
  commits().hold();
  pay(order);
  arriveAt("PostTopCreateView");
  wait(1);
  touch(button);
  pay(order);
  wait(1);
  commits().release();
  see("设置置顶成功");
  see("置顶中");
  EXPECT_EQ(commits().values("couponAmount"), QStringList("2.5"));
  EXPECT_EQ(log.lines.filter(cookie), QStringList());
}

TEST_F(Pinning, ABalanceCountsToTheNearestFen) {
  openTop(A);
  // Rounded to the nearest fen this is 12.50, the exact price. Cutting it off at 12.49 would send
  // him to the pay page.
  setBalance(12.496);
  tap("确认置顶");
  see("设置置顶成功");
}

TEST_F(Pinning, AFailedLinkLeavesThePayPage) {
  openTop(A);
  submitWith(0);
  wait(1);
  StandInWebEngine& page = *StandInWebEngine::newest;
  // The pay page has followed a link elsewhere, and that fails. The page must stay, without the
  // offer to load it again.
  page.load(QUrl("https://bank.example/"));
  page.fail();
  wait(1);
  EXPECT_FALSE(shows("重试"));
  EXPECT_TRUE(StandInWebEngine::newest);
}

TEST_F(Pinning, APayPageAsksHimAndBeginsNoSecondOrderOnceItIsLost) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  const QString address = StandInWebEngine::newest->loaded.last();
  for (const bool isYes : {true, false}) {
    std::optional<bool> first;
    // The page asks and waits for an answer. `first` keeps the first value passed to the callback,
    // even if it were called again.
    StandInWebEngine::newest->client->pageSays("确认支付？", true, [&](bool said) { first = first.value_or(said); });
    see("确认支付？");
    tap(isYes ? "确定" : "取消");
    EXPECT_EQ(first, isYes);
  }

  StandInWebEngine::newest->client->pageLost();
  see("页面意外关闭");
  tap("重试");
  // The new page has loaded one address, the same as before. It therefore continues the old order,
  // and paying that order still works.
  EXPECT_EQ(StandInWebEngine::newest->loaded, QStringList(address));
  pay(order);
  arriveAt("PostTopCreateView");
}

TEST_F(Pinning, ALatePaymentPinsItsOwnPost) {
  openTop(A);
  const QUrlQuery forA = submitWith(0);
  // Leaves the pay page, the form and the detail of A, so that its payment arrives while the form
  // of B is open.
  back();
  back();
  back();
  openTop(B);
  tap("置顶时长");
  tap("3天");
  submitWith(0);
  back();
  pay(forA);
  see("设置置顶成功");
  wait(3);
  // The form of B keeps its own choice of three days for 60 yuan, while the commit names A and its
  // 12 hours.
  EXPECT_TRUE(shows("您设置的置顶总共花费60元"));
  EXPECT_EQ(commits().values("infoId"), QStringList{A});
  EXPECT_EQ(commits().values("setHour"), QStringList("12"));
}

TEST_F(Pinning, WhoHasPaidLearnsWhatBecameOfIt) {
  openTop(A);
  pay(submitWith(0), false);
  see("支付失败");
  arriveAt("PostTopCreateView");

  const QUrlQuery order = submitWith(0);
  // Ten of the 12.5 yuan arrive. They are credited, but nothing can be ordered yet.
  till().settle(broker(), order.queryItemValue("orderId"), 10);
  see("充值成功余额10元");
  // The refusal has to be prepared before the rest is paid, because that payment sends the order
  // by itself.
  commits().next().refuse(-1, "该时段已被抢完");
  till().settle(broker(), order.queryItemValue("orderId"), 2.5);
  see("该时段已被抢完");
  see("充值成功余额12.5元");
  tap("确认置顶");
  see("设置置顶成功");
  // One commit was refused, and the other was paid from the balance which the refusal had left
  // untouched.
  EXPECT_EQ(commits().count(), 2);
}

TEST_F(Pinning, WhoPaysTheRestAsHeReadsWhatIsLackingGetsThePinThoughTheAppEnds) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  till().settle(broker(), order.queryItemValue("orderId"), 10);
  see("还差2.5元");
  // The check before the commit hangs, so the order is paid for but has not gone out when the app
  // ends. It has to be resumed from what was stored.
  server["/business/getstate"].next().hold();
  till().settle(broker(), order.queryItemValue("orderId"), 2.5);
  see("置顶还没有发出，下次登录后继续", 30);
  restart();
  see("设置置顶成功");
}

TEST_F(Pinning, WhoBuysWhileHisBalanceIsReadIsNotToldThatHeStillHasTheMoney) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  const localserver::Route balance = server["vip.get_account_balance"];
  // Only the balance reading that follows the payment hangs. His own tap reads the balance anew
  // and spends the 12.5 yuan, so the late answer must not announce them as still there.
  balance.next().hold();
  pay(order);
  arriveAt("PostTopCreateView");
  tap("确认置顶");
  see("设置置顶成功");
  balance.release();
  wait(1);
  EXPECT_FALSE(shows("充值成功余额12.5元"));
}

TEST_F(Pinning, WhoChoosesAnotherWayAfterPayingReadsWhereHisMoneyIs) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  server["/business/getstate"].next().hold();
  pay(order);
  see("充值成功，正在置顶");
  arriveAt("PostTopCreateView");
  wait(2);
  // Choosing the free way replaces the paid order before it is sent. When the free one is refused
  // as well, he must learn that his 12.5 yuan were not used.
  tap("免费置顶");
  commits().next().refuse(-1, "该时段已被抢完");
  tap("确认置顶");
  see("该时段已被抢完");
  see("充值成功余额12.5元");
}

TEST_F(Pinning, WhoHasPaidTwiceGetsOneAndReadsWhereTheRestIs) {
  openTop(A);
  const QUrlQuery first = submitWith(0);
  back();
  const QUrlQuery second = submitWith(0);
  const localserver::Route balance = server["vip.get_account_balance"];
  // Both payments arrive while the balance cannot be read. Together they bring 25 yuan; one pin
  // costs 12.5, and the other 12.5 are reported as his.
  balance.hold();
  pay(first);
  wait(1);
  pay(second);
  wait(1);
  // mend() ends the holding for later requests, and release() sends the answers that are waiting.
  balance.mend();
  balance.release();
  see("设置置顶成功");
  see("充值成功余额12.5元");
  wait(5);
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, APaymentBuysNothingForAPostThatIsPinnedByNow) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  back();
  setBalance(100);
  tap("确认置顶");
  see("置顶中");
  pay(order);
  // The pin was taken from the 100 yuan, leaving 87.5, and the late payment of 12.5 makes it 100
  // again.
  see("充值成功余额100元");
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, AScreenThatIsOpenedDuringACommitBuysNothingMore) {
  openTop(A);
  tap("确认置顶");
  see("置顶中");
  // The first request to lengthen is held while he leaves and asks for the same from a new form.
  // The new form must wait for that answer instead of sending its own.
  commits().next().hold();
  lengthen();
  back();
  lengthen();
  waitUntil([this] { return commits().held() == 1; });
  commits().release();
  arriveAt("EstateDetailView");
  // The pin itself and one lengthening.
  EXPECT_EQ(commits().count(), 2);
}

TEST_F(Pinning, APaymentLengthensNothingThatIsCancelledByNow) {
  openTop(A);
  tap("确认置顶");
  tap("置顶中");
  tap("延长置顶");
  const QUrlQuery order = submitWith(0);
  back();
  back();
  tap("置顶中");
  tap("取消置顶");
  tap("确定");
  // The payment was for lengthening a pin that he has cancelled since. Using it now would pin the
  // post against his wish.
  pay(order);
  see("充值成功余额12.5元");
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, WhoCancelsAPinThatHeHasJustPaidToLengthenReadsWhereTheMoneyIs) {
  pin();
  setBalance(0);
  lengthen();
  const QUrlQuery order = atThePayPage();
  // Keeps the paid order waiting long enough for him to cancel the pin.
  server["/business/getstate"].hold();
  pay(order);
  see("充值成功，正在置顶");
  leaveForTheDetail();
  for (const char* caption : {"置顶中", "取消置顶", "确定"}) tap(caption);
  see("充值成功余额12.5元");
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, MoneyThatComesWhileTheBalanceIsReadIsNotAskedForAgain) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  back();
  const localserver::Route balance = server["vip.get_account_balance"];
  // He confirms again while the earlier page is still unpaid. The payment arrives during the
  // balance check, so that check must not open another pay page, and one commit has to serve both.
  balance.next().hold();
  tap("确认置顶");
  waitUntil([&] { return balance.held() == 1; });
  pay(order);
  see("充值成功，正在置顶");
  back();  // leaving the form does not cancel what is paid for
  balance.release();
  see("置顶中");
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, MoneyThatHeReadsIsInHisAccountStaysThere) {
  pin();
  // This first lengthening has no answer yet, so he agrees to a second, which he has to pay for.
  // Its commit is stopped by the held state check when the first turns out to have succeeded.
  commits().next().hold();
  lengthen();
  see("置顶还没有收到回复", 55);
  setBalance(0);
  tap("确认置顶");
  tap("确定");
  const QUrlQuery order = atThePayPage();
  server["/business/getstate"].next().hold();
  pay(order);
  see("充值成功，正在置顶");
  commits().release();  // the server says that the first request to lengthen the pin has succeeded
  see("充值成功余额12.5元");
  server["/business/getstate"].release();
  // Once he has read that the money is in his account, the second order must not go out, even
  // though its check is answered now.
  wait(5);
  EXPECT_EQ(till().yuanOf(broker()), 12.5);
}

TEST_F(Pinning, WhatHePaysAfterAnEarlierOrderHasSucceededStaysInHisAccount) {
  pin();
  commits().next().hold();
  lengthen();
  see("置顶还没有收到回复", 55);
  setBalance(0);
  tap("确认置顶");
  tap("确定");
  const QUrlQuery order = atThePayPage();
  // Here the success arrives before he pays, unlike in the test above. The pay page is still open,
  // but its payment is kept as balance.
  commits().release();
  see("设置置顶成功");
  pay(order);
  see("充值成功余额12.5元");
  wait(5);
  EXPECT_EQ(till().yuanOf(broker()), 12.5);
  EXPECT_EQ(commits().count(), 2);
}

TEST_F(Pinning, WhatBecomesReadyWhileHisScreenSlidesAwayIsNotSent) {
  openTop(A);
  setBalance(1000);
  const localserver::Route balance = server["vip.get_account_balance"];
  balance.next().hold();
  tap("确认置顶");
  waitUntil([&] { return balance.held() == 1; });
  // touch() goes on without waiting for the screen to change, so the balance arrives while the
  // form slides away. By then he has left, and nothing may be bought.
  touch(get<Button>("返回").toStage({10, 10}));
  balance.release();
  see("置顶没有发出");
  arriveAt("EstateDetailView");
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Pinning, AnAnswerTakesThePlaceOfTheWordsThatNoneHasCome) {
  openTop(A);
  setBalance(1000);
  commits().next().hold();
  tap("确认置顶");
  see("置顶还没有收到回复", 55);
  wait(30);
  // The notice outlasts an ordinary hint: it stays until there is an answer to replace it.
  EXPECT_TRUE(shows("置顶还没有收到回复"));
  commits().release();
  EXPECT_EQ(hint(), "设置置顶成功");
  arriveAt("EstateDetailView");
  see("置顶中");
}

TEST_F(Pinning, AnImpatientFingerPaysOnce) {
  pin();
  commits().next().hold();
  for (const char* caption : {"置顶中", "延长置顶"}) tap(caption);
  const QPointF button = get<Button>("确认置顶").toStage({10, 10});
  touch(button);
  waitUntil([this] { return commits().held() == 1; });
  commits().release();
  touch(button, 1);  // the answer comes while the finger is down
  // Touches go on until the form is gone, to catch a moment in which the button works again before
  // the screen closes.
  while (screen() == "PostTopCreateView") {
    touch(button);
    wait(0.2);
  }
  wait(1);
  EXPECT_EQ(commits().count(), 2);
}

TEST_F(Pinning, WhoWantsItLongerStillGetsBoth) {
  pin();
  commits().next().hold();
  lengthenAndChooseAgain();
  tap("确认置顶");
  // The question names the sum of the new choice, 60 yuan for three days, and not that of the lost
  // one.
  EXPECT_TRUE(alert().endsWith("的置顶没有收到回复，可能已经成功。确定仍要置顶（共60元）吗？"));
  tap("确定");
  see("设置置顶成功");
  EXPECT_EQ(commits().values("setHour"), QStringList({"12", "12", "72"}));
  commits().release();  // sends the answer to the first request to lengthen the pin only now
  wait(20);
  restart();
  wait(2);
  // With both orders answered, a restart finds nothing to continue or to report.
  EXPECT_EQ(hint(), "");
}

TEST_F(Pinning, WhoTapsAgainBeforeTheResultMayHavePaidByThen) {
  openTop(A);
  const QUrlQuery first = submitWith(0);
  back();
  const QUrlQuery second = submitWith(0);
  pay(first);
  see("设置置顶成功");
  // The pin succeeds while the second pay page is open. That page must not vanish, because he may
  // be about to pay there.
  EXPECT_EQ(screen(), "RechargeView");
  pay(second);
  see("充值成功余额12.5元");
  arriveAt("EstateDetailView");
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, WhosePlaceHasRunOutAfterLostAnswersPinsItAnew) {
  pin();
  lengthenTwiceInVain();
  // Lengthening is no longer possible on the server's side. The app has to offer a new pin, opType
  // 1, yet still warn that the earlier requests may have succeeded.
  standingOf(A).top = localserver::Standing::OVER;
  leaveForTheDetail();
  back();
  openTop(A);
  tap("确认置顶");
  EXPECT_TRUE(alert().endsWith("没有收到回复，可能已经成功。确定仍要置顶（共12.5元）吗？"));
  tap("确定");
  see("设置置顶成功");
  EXPECT_EQ(commits().values("opType"), QStringList({"1", "2", "2", "1"}));
}

TEST_F(Pinning, AfterALostAnswerHeIsAskedWithTheSumBeforeHePaysAndHisYesPinsOnce) {
  // Price 12.5 less the coupon: 10 yuan for A and 7.5 for B. A has enough money, whereas B goes
  // through the pay page, and the question must come before it.
  for (const auto& [id, balance, coupon, due] : {std::tuple(A, 1000.0, "2.5元", "10"), {B, 0.0, "5元", "7.5"}}) {
    openTop(id);
    for (const char* step : {"使用优惠劵", coupon, "确定"}) tap(step);
    setBalance(1000);
    commits().next().silent();
    tap("确认置顶");
    see("置顶还没有收到回复", 55);
    setBalance(balance);
    // A no sends nothing and leaves the form open; the next tap asks again. His yes counts for the
    // way through the pay page too, so no second question follows.
    for (const char* answer : {"取消", "确定"}) {
      tap("确认置顶");
      EXPECT_TRUE(alert().endsWith(QString("的置顶没有收到回复，可能已经成功。确定仍要置顶（共%1元）吗？").arg(due)));
      EXPECT_EQ(screen(), "PostTopCreateView");
      tap(answer);
    }
    if (balance == 0) pay(atThePayPage());
    see("设置置顶成功");
    arriveAt("EstateDetailView");
    EXPECT_EQ(alert(), "");
  }
  // Two commits for each post: the lost one and the confirmed one.
  EXPECT_EQ(commits().values("infoId"), QStringList({A, A, B, B}));
}

TEST_F(Pinning, WhoPaysWhileTheAppHasEndedGetsHisPlace) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  restart();
  // Stops the resumed order before its commit, so that the second restart interrupts it once more.
  server["/business/getstate"].next().hold();
  pay(order);
  see("充值成功，正在置顶");
  EXPECT_EQ(commits().count(), 0);
  restart();
  see("充值成功，正在置顶");
  see("设置置顶成功");
  // After the success a further restart must find no order left to repeat.
  restart();
  wait(2);
  EXPECT_EQ(commits().values("infoId"), QStringList{A});
}

TEST_F(Pinning, WhatWasSentAsTheAppEndedIsNotWantedAgain) {
  pin();
  setBalance(0);
  lengthen();
  arriveAt("RechargeView");
  const QUrlQuery order(StandInWebEngine::newest->loaded.last().section("#paramstr@", 1));
  commits().next().hold();
  pay(order);
  // The commit has reached the server when the app ends, so its outcome is unknown. The app must
  // not send it again and reports the balance instead.
  waitUntil([this] { return commits().held() == 1; });
  setBalance(100);
  restart();
  see("充值成功余额100元");
  wait(5);
  EXPECT_EQ(alert(), "");
  EXPECT_EQ(commits().count(), 2);
}

TEST_F(Pinning, EachKindOfOrderOutlastsARestartAndARepeatedResult) {
  // One round orders a plan, the other an immediate pin with a coupon. Their details have to
  // survive the restart, as the lists at the end show.
  for (const auto& [id, way] : {std::pair(A, "计划置顶"), {B, "使用优惠劵 > 2.5元 > 确定"}}) {
    openTop(id);
    for (const QString& step : QString(way).split(" > ")) tap(step);
    const QUrlQuery order = submitWith(0);
    restart();
    pay(order);
    see("设置置顶成功");
    EXPECT_EQ(till().yuanOf(broker()), 0) << way;
    // The same result arrives again although its order is done. The money is credited, but nothing
    // more is bought.
    pay(order);
    see("充值成功余额");
    restart();
    wait(3);
    // Closes whatever is open, so that the next round starts from the first screen.
    while (back()) {
    }
  }
  EXPECT_EQ(commits().values("infoId"), QStringList({A, B}));
  EXPECT_EQ(commits().values("planType"), QStringList({"1", ""}));
  EXPECT_EQ(commits().values("couponAmount"), QStringList({"", "2.5"}));
}

TEST_F(Pinning, NoPlanBeginsOnADayThatHasPassedMeanwhile) {
  const auto tomorrow = [] { return today().addDays(1).toString(Qt::ISODate); };
  // Moves the clock to the start of the next day. The 61 seconds afterwards give the app time to
  // notice the new date.
  const auto letTheDayEnd = [this](const std::function<void()>& atMidnight = [] {}) {
    Clock::instance().setManualTime(today().addDays(1).startOfDay().toMSecsSinceEpoch());
    atMidnight();  // called before the app notices that a new day has begun
    wait(61);
    // The jump of the clock causes complaints, such as about missing keep-alives.
    server.calls.complaints.clear();
  };
  openTop(A);
  tap("计划置顶");
  // A plan starts tomorrow by default. After midnight that day has become today, which is too
  // late, and the form must move on to the new tomorrow.
  see(tomorrow());
  see("总共花费");
  setBalance(0);
  letTheDayEnd([this] {
    // Tapped just after midnight, while the form still shows the old date: the check has to happen
    // at the tap.
    tap("确认置顶");
    see("开始日期已过");
  });
  EXPECT_TRUE(shows(tomorrow())) << describe().toStdString();
  back();
  EXPECT_EQ(screen(), "EstateDetailView") << "it was not he who has changed the days";

  openTop(A);
  tap("计划置顶");
  see("总共花费");
  const QUrlQuery order = submitWith(0);
  letTheDayEnd();
  pay(order);
  see("开始日期已过");
  // The plan of 140 yuan was paid for before midnight, but its start has passed. The money stays,
  // and the order for the new dates below uses it.
  see("充值成功余额140元");
  EXPECT_EQ(commits().count(), 0);
  arriveAt("PostTopCreateView");
  EXPECT_TRUE(shows(tomorrow())) << describe().toStdString();
  tap("确认置顶");
  see("设置置顶成功");
}

TEST_F(Pinning, WhatSpeaksAgainstAnOrderIsReadBeforeHePays) {
  // The merchant selects two coupons. When the app checks them before the payment, only `left` is still valid.
  const QString left = till().give(broker(), localserver::Till::IMMEDIATE_TOP, 100);
  const QString coupons = QString(R"({"respCode":0,"respData":[{"couponCode":"%1"}]})").arg(left);
  const struct {
    const char* call;
    QString now;
    const char* objection;
  } changes[] = {{"/business/top/getinfo", R"({"respCode":0,"respData":{"rtTop":[{"period":12,"price":15}]}})",
                  "置顶价格已上涨，请返回查看"},
                 {"/business/coupon/getlist", coupons, "优惠劵已不能使用，请重新选择"}};
  openTop(A);
  for (const char* step : {"使用优惠劵", "2.5元", "1元", "确定"}) tap(step);
  setBalance(0);
  for (const auto& one : changes) {
    // The answer applies to the check after the tap: a price of 15 instead of 12.5 in one round, a
    // list without the 2.5元 coupon in the other.
    server[one.call].next().say(one.now.toUtf8());
    tap("确认置顶");
    see(one.objection);
    EXPECT_EQ(screen(), "PostTopCreateView");
  }
  // The prepared answers are used up, and with no objection left the pay page opens.
  tap("确认置顶");
  arriveAt("RechargeView");
}

TEST_F(Pinning, WhosePriceRisesWhileHePaysReadsWhereTheMoneyIs) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  // One fen above the price he paid for is enough to stop the order.
  server["/business/top/getinfo"].next().say(R"({"respCode":0,"respData":{"rtTop":[{"period":12,"price":12.51}]}})");
  pay(order);
  see("置顶价格已上涨");
  see("充值成功余额12.5元");
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Pinning, WhoCancelsAPinSetsItAnewUnasked) {
  pin();
  for (const char* step : {"置顶中", "取消置顶", "确定"}) tap(step);
  arriveAt("EstateDetailView");
  tap("置顶");
  // His own cancelling leaves no doubt about the earlier order, so no question may appear before
  // the new one.
  tap("确认置顶");
  see("置顶中");
  EXPECT_EQ(alert(), "");
  EXPECT_EQ(commits().count(), 2);
}

TEST_F(Pinning, APlanWhoseRecordLacksItsKindCanBeChanged) {
  openTop(A);
  setBalance(1000);
  tap("计划置顶");
  see("总共花费");
  tap("确认置顶");
  tap("置顶中");
  see("修改计划");
  // The record has a start and an end but no kind of plan. The form has to find a price all the
  // same and send a change, opType 2.
  server["/business/top/getinfo"].say(R"({"respCode":0,"respData":{"projectTime":1,"endTime":9}})");
  tap("修改计划");
  see("总共花费");
  wait(1);
  tap("确认置顶");
  see("设置置顶成功");
  EXPECT_EQ(commits().values("opType"), QStringList({"1", "2"}));
}

TEST_F(Pinning, ASecondTapOnACouponThatHasComeIsNone) {
  openTop(A);
  tap("使用优惠劵");
  type(a<TextInput>(), "VLM1234");
  const QPointF button = get<Button>("添加").toStage({10, 10});
  touch(button);
  // The field is emptied once the coupon is accepted. The second touch then meets an empty field,
  // which must neither send a request nor cause a complaint.
  waitUntil([this] { return get<TextInput>().text().isEmpty(); });
  touch(button);
  wait(0.5);
  EXPECT_EQ(hint(), "");
  EXPECT_EQ(server["/business/coupon/add"].count(), 1);
}

TEST_F(Pinning, WhoseLineBreaksOnceHeHasPaidGetsHisPlaceWhenItIsBack) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  const localserver::Route balance = server["vip.get_account_balance"];
  balance.next().hold();
  pay(order);
  waitUntil([&] { return balance.held() == 1; });
  // The connection breaks while the balance is being read for the paid order. The app has to
  // finish it after reconnecting, without a tap.
  server.get<localserver::IMServer>().breakLines();
  see("设置置顶成功", 30);
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, WhoHasPaidReadsThatHisPlaceComesWithTheNextLogin) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  // A failed state check stops the paid order for now. Breaking the connection below forces the
  // new login with which it continues.
  server["/business/getstate"].next().fail();
  pay(order);
  see("置顶还没有发出，下次登录后继续");
  server.get<localserver::IMServer>().breakLines();
  see("设置置顶成功", 30);
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, WhoIsLoggedOutOnceHeHasPaidDoesNotReadThatNothingWentOut) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  server["/business/getstate"].next().hold();
  pay(order);
  see("充值成功，正在置顶");
  // Logging in again replaces the session while the paid order waits. The order goes on in the new
  // one, so a message that nothing was sent would be wrong.
  logIn(demo::BROKER);
  see("设置置顶成功");
  EXPECT_FALSE(shows("置顶没有发出"));
}

TEST_F(Pinning, WhatHePaysForOutlastsTheEndOfAnEarlierOrder) {
  pin();
  commits().next().silent();
  lengthenAndChooseAgain();
  setBalance(0);
  for (const char* step : {"确认置顶", "确定"}) tap(step);
  const QUrlQuery order = atThePayPage();
  // Waiting for the lost first lengthening ends in this time. That must not discard the second
  // order, which is still unpaid.
  wait(130);
  back();
  pay(order);
  see("设置置顶成功");
  EXPECT_EQ(commits().values("setHour"), QStringList({"12", "12", "72"}));
}

TEST_F(Pinning, WhatEndsForOnePostLeavesAnotherThatIsPaidFor) {
  openTop(A);
  setBalance(1000);
  commits().next().hold();
  tap("确认置顶");
  see("置顶还没有收到回复", 55);
  leaveForTheDetail();
  back();
  openTop(B);
  const QUrlQuery order = submitWith(0);
  const localserver::Route balance = server["vip.get_account_balance"];
  balance.next().hold();
  pay(order);
  waitUntil([&] { return balance.held() == 1; });
  // The success for A arrives while the paid order for B waits for its balance. Finishing one post
  // must leave the stored order of the other alone.
  commits().release();
  see("“房源15900000101”设置置顶成功");
  balance.release();
  see("“房源15900000102”设置置顶成功");
}

TEST_F(Pinning, WhatHeHasReplacedDoesNotGoOutAfterARestart) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  server["/business/getstate"].hold();
  pay(order);
  see("充值成功，正在置顶");
  setBalance(100);
  tap("置顶时长");
  tap("3天");
  // The three days replace the paid 12 hours. He then leaves before the new choice is sent, so
  // neither of the two may go out, not even after the restart.
  tap("确认置顶");
  back();
  server["/business/getstate"].mend();
  server["/business/getstate"].release();
  see("置顶没有发出");
  restart();
  wait(2);
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Pinning, WhoseAppEndsWhileHeIsAtHisBankReadsWhereTheMoneyIs) {
  openTop(A);
  // With 2 yuan in the account the order asks for 10.5. The balance then drops to 1.5, so after
  // the payment it is 1.5 + 10.5 = 12, half a yuan short.
  const QUrlQuery order = submitWith(2);
  wait(3);  // the merchant looks at the pay page
  setBalance(1.5);
  // The app is in the background, as it is while he uses that of his bank, when the result comes.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  pay(order);
  wait(5);
  restart();
  see("充值成功余额12元，还差0.5元");
  wait(5);
  restart();
  wait(2);
  // The shortfall was reported after the first restart and is not repeated after the second.
  EXPECT_EQ(hint(), "");
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Pinning, APaymentThatComesAfterDaysStaysInHisAccount) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  server.get<localserver::IMServer>().breakLines();  // the connection breaks while the phone sleeps
  // Three days later the choice is too old to be carried out unasked, so the payment is credited
  // and nothing else happens.
  Clock::instance().setManualTime(Clock::instance().now() + 3 * 24 * 3'600'000LL);
  restart();
  pay(order);
  see("充值成功余额12.5元");
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Pinning, OnAFullDiskNothingIsPaidForAndNothingIsLost) {
  const auto fillDisk = [] {
    // The trigger makes inserts into this table fail as they would on a full disk, while reading
    // still works.
    ASSERT_TRUE(userTable().write(
        "CREATE TEMP TRIGGER no_room BEFORE INSERT ON keyValue BEGIN SELECT RAISE(ABORT, 'full'); END"));
  };
  openTop(A);
  fillDisk();
  setBalance(0);
  tap("确认置顶");
  // An order that cannot be stored might be forgotten after the payment, so the pay page must not
  // open.
  see("存储空间不足，无法充值");
  ASSERT_TRUE(userTable().write("DROP TRIGGER no_room"));

  const QUrlQuery order = submitWith(0);
  fillDisk();
  pay(order);
  see("存储空间不足，置顶没有发出");
  EXPECT_EQ(till().yuanOf(broker()), 12.5);
  EXPECT_EQ(commits().count(), 0);
  ASSERT_TRUE(userTable().write("DROP TRIGGER no_room"));
  tap("确定");

  // The disk fills up after the payment, before the order is sent. The app must give up, not repeat the attempt
  // forever.
  const localserver::Route states = server["/business/getstate"];
  const QUrlQuery another = submitWith(0);
  states.next().hold();
  pay(another);
  waitUntil([&] { return states.held() == 1; });
  fillDisk();
  // Counted before the release, so that a further state request within the next ten seconds would
  // show as a repeated attempt.
  const int asked = states.count();
  states.release();
  wait(10);
  EXPECT_EQ(states.count(), asked);
  // The refused writes belong to this test, so the errors they logged are dropped.
  log.errors.clear();
}

TEST_F(Pinning, AnEarlierPaymentThatFailsLeavesTheNextPageAlone) {
  openTop(A);
  const QUrlQuery earlier = submitWith(0);
  back();
  submitWith(0);
  // The failure belongs to the page that he has left. Neither the open page nor a message may
  // react to it.
  pay(earlier, false);
  wait(1);
  EXPECT_EQ(screen(), "RechargeView");
  EXPECT_FALSE(shows("支付失败"));

  back();
  // Which page is the latest must not depend on the clock: this order begins at an earlier time
  // than those before it, yet its failure has to be reported.
  Clock::instance().setManualTime(Clock::instance().now() - 60'000);  // the merchant sets the phone's clock back
  pay(submitWith(0), false);
  see("支付失败");
}

TEST_F(Pinning, APaymentThatSucceedsAtTheSecondTryPins) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  localserver::PayResults& results = server.get<localserver::PayResults>();
  const QString charge = results.report(demo::BROKER.uid, order.queryItemValue("orderId"), 12.5, false);
  see("支付失败");
  // The balance is set by hand because the result is reported through PayResults here, not settled
  // by till().
  setBalance(12.5);
  // The same charge, first reported as failed, now counts as paid. The failure must not have
  // discarded the order.
  results.succeedAfterAll(charge);
  see("设置置顶成功");
}

TEST_F(Pinning, ASecondTryThatFailsSaysNothingOfWhatIsPaid) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  server["/business/getstate"].hold();
  pay(order);
  see("充值成功，正在置顶");
  // A failure after the success of the same order changes nothing: the money is there, and the
  // waiting pin still goes out.
  pay(order, false);
  wait(1);
  EXPECT_FALSE(shows("支付失败"));
  server["/business/getstate"].mend();
  server["/business/getstate"].release();
  see("设置置顶成功");
}

TEST_F(Pinning, AStateThatCannotBeReadIsNotTakenForAnotherOne) {
  openTop(A);
  setBalance(100);
  tap("确认置顶");
  for (const char* call : {"/business/getstate", "/business/top/getinfo"}) {
    tap("置顶中");
    tap("延长置顶");
    see("确认置顶");
    // An unreadable answer must not be taken for "not pinned" or for a changed price. The order is
    // dropped with a message, and the next tap reads the answer properly.
    server[call].next().garble();
    tap("确认置顶");
    see("置顶没有发出");
    tap("确认置顶");
    see("设置置顶成功");
    arriveAt("EstateDetailView");
  }
  // The pin and one lengthening for each of the two calls.
  EXPECT_EQ(commits().count(), 3);
}

TEST_F(Pinning, OnlyTheLastChoiceForAPostIsBought) {
  openTop(A);
  // The comma operator leaves the first pay page before the second order is made, so the two
  // orders are for the same choice.
  const QUrlQuery replaced = submitWith(0), failed = (back(), submitWith(0));
  back();
  tap("置顶时长");
  tap("3天");
  const QUrlQuery order = submitWith(0);
  pay(failed, false);
  wait(1);
  EXPECT_FALSE(shows("支付失败"));
  // This pays for the 12 hours that the choice of three days has replaced. The money is credited,
  // and the open page for the 72 hours stays valid.
  pay(replaced);
  see("充值成功余额12.5元");
  pay(order);
  see("置顶中");
  EXPECT_EQ(commits().values("setHour"), QStringList("72"));
}

TEST_F(Pinning, WhatCannotBeHadAnyMoreIsNeitherOrderedNorPaid) {
  // Without money the tap would lead to the pay page, and with 1000 yuan to a commit. The changed
  // state must prevent both.
  for (const auto& [id, balance] : {std::pair(A, 0.0), {B, 1000.0}}) {
    openTop(id);
    setBalance(balance);
    standingOf(id).top = localserver::Standing::RUNNING;  // pinned on the merchant's computer meanwhile
    tap("确认置顶");
    see("置顶状态已变化，请返回查看");
    EXPECT_EQ(screen(), "PostTopCreateView");
    leaveForTheDetail();
    back();
  }
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Pinning, WhatSucceedsWhileHeIsAskedIsNeitherOrderedNorPaidOnceMore) {
  for (const auto& [id, balance] : {std::pair(A, 12.5), {B, 1000.0}}) {
    openTop(id);
    setBalance(balance);
    commits().next().hold();
    tap("确认置顶");
    see("置顶还没有收到回复", 55);
    tap("置顶时长");
    tap("3天");
    tap("确认置顶");
    // The first order succeeds while the question about the second is open. His yes rests on a
    // doubt that no longer exists, so it must not buy anything.
    commits().release();
    tap("确定");
    see("上一次已经成功，这一次没有置顶");
    arriveAt("EstateDetailView");
    back();
  }
  EXPECT_EQ(commits().count(), 2);
  // The balance was set anew for B, from which one pin of 12.5 was taken: 1000 - 12.5.
  EXPECT_EQ(till().yuanOf(broker()), 987.5);
}

TEST_F(Pinning, ALateSuccessClosesNothingThatHeIsAboutToAnswer) {
  pin();
  const auto lengthenWithoutAnswer = [this] {
    commits().next().hold();
    lengthen();
    see("置顶还没有收到回复", 55);
  };
  lengthenWithoutAnswer();
  tap("置顶时长");
  // The success comes while the list of durations is open. The form would normally close now, but
  // it has to wait until he has chosen.
  commits().release();
  see("设置置顶成功");
  wait(2);
  tap("3天");
  arriveAt("EstateDetailView");

  lengthenWithoutAnswer();
  back();
  tap("置顶中");
  tap("取消置顶");
  // Here the question about cancelling is open. His answer must still take effect after the
  // success of the lengthening.
  commits().release();
  see("设置置顶成功");
  wait(2);
  tap("确定");
  see("取消置顶成功");
  arriveAt("EstateDetailView");
}

TEST_F(Pinning, WhoHasGoneOnReadsWhatHasFailed) {
  openTop(A);
  setBalance(1000);
  for (const bool hasGoneOn : {false, true}) {
    // Holding and refusing are set on the same next call, so the refusal arrives when it is
    // released.
    const localserver::Route order = commits().next();
    order.hold();
    order.refuse();
    tap("确认置顶");
    waitUntil([this] { return commits().held() == 1; });
    if (hasGoneOn) back();
    commits().release();
    waitUntil([this] { return !hint().isEmpty(); });
    // Takes the text after the last closing quote. Once he has left the form, the message has to
    // name the listing and say that the pinning failed; on the form the reason is enough.
    EXPECT_EQ(hint().section("”", -1), hasGoneOn ? "置顶失败" : "网络不稳定，请稍后再试");
  }
}

TEST_F(Pinning, WhatHeConfirmsBeforeAChatIsPinnedOrHeReadsThatItIsNot) {
  openTop(A);
  const localserver::Route balance = server["vip.get_account_balance"];
  // isCovered tells whether the balance covers the price, not whether the chat covers the form.
  // With 12.5 the pin is made behind the chat; with 0 he has to tap again.
  for (const bool isCovered : {false, true}) {
    setBalance(isCovered ? 12.5 : 0);
    balance.next().hold();
    tap("确认置顶");
    waitUntil([&] { return balance.held() == 1; });
    letAChatComeAndGo([&] {
      balance.release();
      see(isCovered ? "”设置置顶成功" : "”置顶没有发出");
    });
    wait(1);
    EXPECT_EQ(screen(), isCovered ? "EstateDetailView" : "PostTopCreateView") << "no pay page opens by itself";
  }
  EXPECT_EQ(commits().count(), 1);
}

TEST_F(Pinning, AnOrderWaitsForItsMerchant) {
  openTop(A);
  const QUrlQuery order = submitWith(0);
  logIn(demo::OTHER);
  // Deletion that was deferred is carried out now, so the next line can check that the pay page
  // did not outlive its user.
  QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  EXPECT_FALSE(StandInWebEngine::newest);
  // Another merchant's payment with the same order number must not set off the broker's order,
  // which waits for his own login.
  till().settle(*server.get<localserver::People>().find(demo::OTHER.uid), order.queryItemValue("orderId"), 50);
  pay(order);
  wait(2);
  EXPECT_EQ(commits().count(), 0);
  logIn(demo::BROKER);
  see("设置置顶成功");
  EXPECT_EQ(commits().values("infoId"), QStringList{A});
}

TEST_F(Pinning, ABalanceThatIsNotKnownAsksForNoMoney) {
  openTop(A);
  const localserver::Route balance = server["vip.get_account_balance"];
  // A failed request, an empty answer and a negative sum each leave the balance unknown. Computing
  // a shortfall from them could ask for a wrong payment.
  for (const auto& spoil : std::initializer_list<std::function<void()>>{
           [&] { balance.next().fail(); }, [&] { balance.next().say(""); }, [&] { setBalance(-1024); }}) {
    spoil();
    tap("确认置顶");
    EXPECT_EQ(hint(), "信息加载失败");
    EXPECT_EQ(screen(), "PostTopCreateView");
  }
  tap("免费置顶");
  see("获得3次免费置顶机会！");
  // The consent is ticked at first, so this tap removes it and the confirmation sends nothing. The
  // second tap gives it back.
  tap("我已阅读并同意");
  tap("确认置顶");
  EXPECT_EQ(commits().count(), 0);
  tap("我已阅读并同意");
  tap("确认置顶");
  see("设置置顶成功");
  EXPECT_EQ(commits().values("topType") + commits().values("setHour"), QStringList({"2", "2"}));
}

TEST_F(Pinning, NothingIsPinnedAtAPriceThatHeHasNotRead) {
  // The form shows 5 yuan for the pin and 7 for the plan. When he confirms, the prices are read
  // again, prove higher, and must stop both orders.
  server["/business/top/getinfo"].next().say(
      R"({"respCode":0,"respData":{"rtTop":[{"period":12,"price":5}],"planTop":[{"key":"1","value":"全天置顶"}]}})");
  server["/business/top/getcost"].next().say(R"({"respCode":0,"respData":{"cost":7}})");
  openTop(A);
  for (const char* way : {"立即置顶", "计划置顶"}) {
    tap(way);
    tap("确认置顶");
    see("置顶价格已上涨，请返回查看");
    readHints();
  }
  EXPECT_EQ(commits().count(), 0);
  back();
  tap("置顶");
  see("您设置的置顶总共花费12.5元");
  tap("确认置顶");
  see("设置置顶成功");
}

TEST_F(Pinning, WhatHePaysIsReadOnceAndNothingIsPinnedWithoutIt) {
  openTop(A);
  const std::pair<const char*, const char*> ways[] = {{"立即置顶", "/business/top/getinfo"},
                                                      {"计划置顶", "/business/top/getcost"}};
  for (const auto& [way, price] : ways) {
    tap(way);
    wait(1);
    // The price was shown already, so this silence hits the reading after the tap. Without that
    // answer the order is given up, and the 30 seconds show that it does not go out later.
    server[price].next().silent();
    tap("确认置顶");
    see("置顶没有发出", 20);
    wait(30);
  }
  EXPECT_EQ(commits().count(), 0);
}

TEST_F(Pinning, APlanCostsWhatItsLastDatesCost) {
  openTop(A);
  tap("计划置顶");
  see("您设置的置顶总共花费140元");
  // The cost of the first plan is held while he chooses another plan and a later start. When it
  // arrives late, it must not replace the 59.5 yuan of the final choice.
  server["/business/top/getcost"].next().hold();
  tap("置顶计划");
  tap("每天8:00-18:00");
  tap("确认置顶");
  EXPECT_EQ(hint(), "正在计算费用，请稍后");
  tap("置顶计划");
  tap("每天18:00-23:00");
  pickStart(20);
  server["/business/top/getcost"].release();
  see("您设置的置顶总共花费59.5元");
  // 59.5 - 50 = 9.5 yuan are missing.
  const QUrlQuery order = submitWith(50);
  EXPECT_EQ(order.queryItemValue("orderMoney"), "9.5");
  pay(order);
  see("设置置顶成功");
  // The plan covers seven days, the first and the last included: from day 20 to day 26.
  EXPECT_EQ(commits().values("endTime"), QStringList(QString::number(TopPlan::millisecondsOf(today().addDays(26)))));

  tap("置顶中");
  for (const int day : {20, 26}) see(today().addDays(day).toString("yyyy-MM-dd"));
  tap("修改计划");
  see("您设置的置顶总共花费140元");
  EXPECT_FALSE(shows("使用优惠劵"));
  back();
  tap("置顶中");
  tap("取消置顶");
  tap("确定");
  see("取消置顶成功");
}

TEST_F(Pinning, APlacementIsLengthenedAndCancelled) {
  openTop(A);
  commits().next().hold();
  tap("确认置顶");
  // The chat covers the form while the order is pending; the answer must still reach the form
  // afterwards.
  letAChatComeAndGo();
  commits().release();
  lengthen();
  arriveAt("EstateDetailView");
  EXPECT_EQ(commits().values("opType"), QStringList({"1", "2"}));

  server["/business/top/getinfo"].next().fail();
  tap("置顶中");
  see("网络不稳定，请稍后再试");
  EXPECT_FALSE(shows("取消置顶")) << "its question says what he loses";
  back();
  tap("置顶中");
  tap("取消置顶");
  EXPECT_THAT(alert().toStdString(), testing::HasSubstr("不予退还"));
  tap("确定");
  see("取消置顶成功");
  see("已过期");
}

TEST_F(Pinning, ALateRefusalClosesNoOtherScreen) {
  // Restricted to requests about A, so the form of B loads normally while the refusal for A is
  // held.
  const localserver::Route info = server["/business/top/getinfo"].with("infoid", A);
  info.hold();
  info.refuse(-1, "该信息不能置顶");
  openTop(A);
  back();
  back();
  openTop(B);
  // The refusal arrives after its form has gone. It must not close the form of B, whereas the form
  // of A opened below does close.
  info.release();
  wait(1);
  see("确认置顶");
  openTop(A);
  info.release();
  see("该信息不能置顶");
  arriveAt("EstateDetailView");
}

TEST_F(Pinning, CouponsKeepTheirTicksAndTheirOrder) {
  QStringList codes;
  // With the three coupons that the broker has already, these make the 100 that the whole list
  // must show.
  for (int i = 0; i < 97; ++i) codes += till().give(broker(), localserver::Till::IMMEDIATE_TOP, 100);
  openTop(A);
  tap("使用优惠劵");
  tap("确定");
  tap("20元");
  const QString third = texts().filter("YH").at(2);
  EXPECT_EQ(scrollToEnd().filter("YH").size(), 100);
  for (const auto& [code, said] :
       {std::pair(QString("x"), "优惠劵密码不正确"), {codes[0], "列表中已存在该优惠劵"}, {"VLM2026", ""}}) {
    type(a<TextInput>(), code);
    tap("添加");
    EXPECT_EQ(hint(), said);
  }
  // Reloading the list must keep both the ticks and the coupon that was just added.
  pull();
  tap("确定");
  see("您使用了2张优惠劵抵扣12.5元");
  tap("计划置顶");
  see("使用优惠劵");
  tap("立即置顶");
  setBalance(0);
  tap("确认置顶");
  see("设置置顶成功");
  EXPECT_EQ(commits().values("couponPasswords"), QStringList("VLM2026," + third));
  // The coupons are worth 10 + 20 = 30 yuan and are sent at that value, although the form deducts
  // no more than the price of 12.5. Nothing is left to pay, so a balance of 0 is enough.
  EXPECT_EQ(commits().values("couponAmount"), QStringList("30"));
}

TEST_F(Pinning, TheValueOfACouponIsShownWhole) {
  openTop(A);
  server["/business/coupon/getlist"].next().say(
      R"({"respCode":0,"respData":[{"couponCode":"VLM1","parValue":19999}]})");
  tap("使用优惠劵");
  see("199.99元");
  const Label& value = get<Label>("199.99元");
  // A second label with the same style and text, free of the row's layout, gives the width that
  // the value needs. 19999 fen make a long one.
  const auto whole = stage().add<Label>(*value.style(), value.text());
  wait(0.1);
  EXPECT_GE(value.width(), whole->width());
}

TEST_F(Pinning, AListOfCouponsThatIsLateOrFailsLosesNone) {
  openTop(A);
  tap("使用优惠劵");
  tap("2.5元");
  tap("确定");
  const localserver::Route list = server["/business/coupon/getlist"];
  // The list is reopened with a coupon ticked, but hangs and then fails. Confirming during that
  // time must not be read as giving the coupon up.
  list.next().hold();
  list.next().refuse(-1, "系统繁忙");
  tap("您使用了1张优惠劵抵扣2.5元");
  tap("确定");
  EXPECT_EQ(hint(), "正在加载，请稍后");
  list.release();
  see("系统繁忙");
  tap("确定");
  EXPECT_EQ(hint(), "系统繁忙");
  type(a<TextInput>(), "VLM2026");
  tap("添加");
  see("仅限立即置顶");
  tap("确定");
  // The earlier tick has survived and the added code has joined it: 2.5 + 10 = 12.5 yuan.
  see("您使用了2张优惠劵抵扣12.5元");
}

TEST_F(Pinning, ACouponThatIsTakenLateIsUsedAndLeavesTheNextCodeAlone) {
  openTop(A);
  tap("使用优惠劵");
  const localserver::Route adding = server["/business/coupon/add"];
  adding.next().hold();
  type(a<TextInput>(), "VLM2026");
  tap("添加");
  see("添加优惠劵还没有收到回复", 16);
  type(a<TextInput>(), "VLM7");
  adding.release();
  see("添加优惠劵成功");
  // The success belongs to the first code. It is ticked, but the field must not be emptied,
  // because he has typed another one since.
  EXPECT_EQ(get<TextInput>().text(), "VLM7");
  tap("确定");
  see("您使用了1张优惠劵抵扣10元");
}

TEST_F(Pinning, AChanceWithoutADeadlineNamesNone) {
  server["/business/top/getinfo"].say(R"({"respCode":0,"respData":{"freeTop":[{"hour":2,"num":"3"}]}})");
  openTop(A);
  see("获得3次免费置顶机会！");
  // A missing deadline read as zero would be shown as a date in 1970.
  EXPECT_EQ(texts().filter("1970"), QStringList());
}

TEST(Durations, AreDaysFromTwentyFourHoursOn) {
  EXPECT_EQ(ImmediatePostTopView::durationOf(23), "23小时");
  EXPECT_EQ(ImmediatePostTopView::durationOf(24), "1天");
  // Part days keep their fraction: 36 / 24 = 1.5.
  EXPECT_EQ(ImmediatePostTopView::durationOf(36), "1.5天");
}

}  // namespace
}  // namespace velmora
