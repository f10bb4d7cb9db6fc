/*
 * Checks the shop's appointments in the list, in the detail view and on the desk, where a merchant
 * confirms or refuses them. The tests change the orders on the local server directly, or hold,
 * refuse or replace the answer to a request, and then compare what the screen shows with the state
 * on the server. Many of them depend on order: an answer must be held before the tap that asks for
 * it, and is released only after he has moved on. Orders are changed before open() if the list is
 * to show them from the beginning.
 */
#include "ShopStory.h"
#include "platform/Invocation.h"
#include "runtime/ListBase.h"
#include "shenghuo/TimeFormatUtil.h"
#include "ui/alerts/TinyAlertView.h"

namespace velmora {
namespace {

constexpr char TAPPED_PUSH[] = R"({"from":"mipush","messageType":"sh_newappointment"})";

class ShopAppointments : public ShopStory {
 protected:
  // Returns when the fourth order is visible, so that a test starts with a list that has been
  // loaded.
  void open() {
    logIn(demo::SHOP);
    tap("我的预约");
    see(orders()[3].phone);
  }
  // Picks the phone numbers, 135 and eight more digits, out of all texts met on the way to the
  // end, which gives one entry for each row.
  QStringList listed() { return scrollToEnd().filter(QRegularExpression(R"(^135\d{8}$)")); }
};

TEST_F(ShopAppointments, EachIsListedOnceAfterARefreshThatFailed) {
  QStringList phones;
  for (const auto& order : orders()) phones.append(order.phone);
  ASSERT_EQ(phones.size(), 45);
  open();
  // Goes far enough down to load a second page before the refresh fails. The failure may neither
  // drop nor repeat rows, and page 2 may not be asked for again.
  scrollTo(phones[25]);
  page("getsellerpage").next().fail();
  pull();
  EXPECT_EQ(hint(), "网络加载失败，请重试~");
  EXPECT_EQ(listed(), phones);
  EXPECT_EQ(page("getsellerpage").with("num", "2").count(), 1);
}

TEST_F(ShopAppointments, StatesAreReadLooselyAndAnEmptyListSaysSo) {
  open();
  // States come as text or as numbers and must be read alike: "1" waits for confirmation, 6 was
  // cancelled by the buyer, "7" was refused and 3 is confirmed.
  page("getsellerpage").next().say(R"({"respCode":"0","respData":[{"orderid":1,"state":"1"},{"orderid":2,"state":6},
      {"orderid":3,"state":"7"},{"orderid":4,"state":3}]})");
  // Answers the request after that one, with no data at all, and so ends the list. It must be set
  // before pull() starts both.
  page("getsellerpage").after(1).next().say(R"({"respCode":0})");
  pull();
  wait(2);
  EXPECT_EQ(texts().filter(QRegularExpression("^确认$|^\\[")),
            QStringList({"确认", "[买家取消]", "[已拒绝]", "[已确认]"}));
  // An object where a list is expected counts as an empty list, whereas a list with null in it is
  // reported as bad data.
  page("getsellerpage").next().say(R"({"respCode":0,"respData":{}})");
  pull();
  see("您暂时没有预约哦~");
  page("getsellerpage").next().say(R"({"respCode":0,"respData":[null]})");
  tap("刷新");
  see("数据异常！");
}

TEST_F(ShopAppointments, OneIsAcceptedInItsRowThoughTheNextPageFails) {
  open();
  // Leaves the request for the next page open, which must not keep the confirmation from changing
  // its row.
  page("getsellerpage").next().silent();
  tap(Target("确认").near(orders()[1].phone));
  EXPECT_EQ(hint(), "确认成功");
  EXPECT_EQ(orders()[1].state, localserver::Appointments::DONE);
  EXPECT_EQ(texts().count("确认"), 2);
  EXPECT_EQ(screen(), "AppointmentView");
}

TEST_F(ShopAppointments, ATapCountsForARowThatHasJustBeenReadAnewInItsPlace) {
  open();
  tap(orders()[1].phone);
  // Going back from the detail view reads the list again. Holding the answer leaves time to note
  // the button's place while the old rows are still there.
  page("getsellerpage").next().hold();
  ASSERT_TRUE(back());
  const Button& button = get<Button>(Target("确认").near(orders()[0].phone));
  const QPointF at = button.toStage({button.width() / 2, button.height() / 2});
  const ListBase& list = get<ListBase>();
  const auto former = list.items()->item(0);
  page("getsellerpage").release();
  // The item at index 0 is another object once the new rows have arrived. The touch then goes to
  // the place noted before, without looking for the button again.
  waitUntil([&] { return list.items()->item(0) != former; });
  touch(at);
  wait(2);
  EXPECT_EQ(orders()[0].state, localserver::Appointments::DONE);
}

TEST_F(ShopAppointments, OneIsRefusedAfterAQuestionAndItsCustomerIsCalled) {
  orders()[0].phone = "135-1020*#0000;8,9#";
  open();
  tap(orders()[0].phone);
  see("预约状态:待确认");
  see("预约编号:" + orders()[0].id);
  tap(icon("phone.png"));
  // The number is cut at the semicolon, and "*" and "#" are dropped: "135-1020*#0000" becomes
  // 135-10200000.
  EXPECT_EQ(opened, QList<QUrl>{QUrl("tel:135-10200000")});

  const localserver::Route refusals = page("transimit/sellerrefuse");
  tap("拒绝预约");
  EXPECT_EQ(popUp(), QStringList({"确定要拒绝该预约吗?", "确定", "取消"}));
  tap("取消");
  EXPECT_EQ(refusals.count(), 0);
  // Applies to one request, so the first refusal fails and the same steps succeed when repeated.
  refusals.next().refuse();
  tap("拒绝预约");
  tap("确定");
  EXPECT_EQ(hint(), "拒绝失败！");
  tap("拒绝预约");
  tap("确定");
  EXPECT_EQ(hint(), "拒绝成功");
  see("预约状态:已拒绝");
  EXPECT_FALSE(shows("确认预约"));
  EXPECT_EQ(orders()[0].state, localserver::Appointments::DENIED);
}

TEST_F(ShopAppointments, WhoWorksDownTheListStaysWhereHeIs) {
  // Puts a waiting order far down the list, beyond the first page, so that a list that jumped to
  // its top would be noticed.
  orders()[31].state = localserver::Appointments::WAIT_CONFIRM;
  open();
  scrollTo(orders()[31].phone);
  scrollTo(orders()[30].phone);
  tap(orders()[30].phone);
  see("预约详情");
  back();
  EXPECT_TRUE(shows(orders()[30].phone));
  tap(orders()[31].phone);
  tap("确认预约");
  see("预约状态:已确认");
  back();
  EXPECT_TRUE(shows(orders()[31].phone));
  EXPECT_FALSE(texts().contains("确认"));
}

TEST_F(ShopAppointments, TheDetailHearsItsAnswerBelowAChat) {
  logIn(demo::SHOP);
  // Opens the order from the desk and not from the list, so that going back shows whether the desk
  // has dropped it.
  tap(orders()[0].phone);
  page("transimit/sellercomfirm").hold();
  tap("确认预约");
  answerBelowAChat(page("transimit/sellercomfirm"));
  see("预约状态:已确认");
  back();
  see("最新消息");
  EXPECT_FALSE(shows(orders()[0].phone));
}

TEST_F(ShopAppointments, OneThatIsConfirmedAfterHeHasLeftGoesFromTheDesk) {
  logIn(demo::SHOP);
  const QString phone = orders()[0].phone;
  tap(phone);
  page("transimit/sellercomfirm").hold();
  tap("确认预约");
  orders()[0].state = localserver::Appointments::WAIT_CONFIRM;  // as if the service had not processed it yet
  back();
  EXPECT_TRUE(shows(phone));
  // The desk has read the order as still waiting, so the answer to the decision itself must take
  // it away.
  page("transimit/sellercomfirm").release();
  waitUntil([&] { return !shows(phone); });
}

TEST_F(ShopAppointments, ADecisionThatFailsAfterHeHasLeftIsToldAllTheSame) {
  const localserver::Route decisions = page("transimit/sellercomfirm");
  // Without next() both settings stay in force: the answer is a refusal, and it comes only when
  // released.
  decisions.refuse();
  decisions.hold();
  open();
  tap(orders()[0].phone);
  tap("确认预约");
  back();
  decisions.release();
  EXPECT_EQ(hint(), "“" + orders()[0].title + "”确认失败");
}

TEST_F(ShopAppointments, OneWhoseAnswerIsLateLosesItsButton) {
  const localserver::Route decisions = page("transimit/sellercomfirm");
  orders()[31].state = localserver::Appointments::WAIT_CONFIRM;
  open();
  scrollTo(orders()[31].phone);
  decisions.hold();
  tap("确认");
  see("确认还没有收到回复，请先查看结果，再决定是否重试", 16);
  // Taps again while the first answer is still outstanding. When it comes, under a chat, the row
  // must lose its button and the list must keep its place.
  tap("确认");
  answerBelowAChat(decisions);
  EXPECT_TRUE(shows(orders()[31].phone));
  EXPECT_FALSE(texts().contains("确认"));
}

TEST_F(ShopAppointments, OneThatWasRefusedOnAnotherPhoneMeanwhileIsShownSo) {
  const localserver::Route decisions = page("transimit/sellercomfirm");
  open();
  decisions.next().refuse();
  decisions.next().hold();
  // Several rows have these states already, so the test compares with the counts from before the
  // tap: one more refused, one fewer waiting.
  const qsizetype waiting = texts().count("确认"), refused = texts().count("[已拒绝]");
  tap(Target("确认").near(orders()[0].phone));
  // Changes the order while the answer is held, as another phone would. After the failure the row
  // must show this state and not offer the button again.
  orders()[0].state = localserver::Appointments::DENIED;
  decisions.release();
  see("确认失败！");
  waitUntil([&] { return texts().count("[已拒绝]") == refused + 1; });
  EXPECT_EQ(texts().count("确认"), waiting - 1);
}

TEST_F(ShopAppointments, ATappedPushOpensTheListOnceAndLeadsBackToTheDesk) {
  logIn(demo::SHOP);
  restart({TAPPED_PUSH});
  waitUntil([this] { return screen() == "AppointmentView"; });
  const QString phone = server.get<localserver::Appointments>().book(SHOP).phone;
  // The same push now reaches the running app. It must read the list again to show the new order,
  // but not open a second one: a single back() leads to the desk.
  Invocation::tell({TAPPED_PUSH});
  see(phone);
  back();
  see("最新消息");
  see(phone);
}

TEST_F(ShopAppointments, OnlyTodayIsToldByTheClock) {
  // Takes the day from the app's clock, so that the test and the formatter mean the same "today".
  const QDateTime morning(QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).date(), QTime(9, 5));
  const QDateTime lastYear = morning.addYears(-1);
  EXPECT_EQ(TimeFormatUtil::formatTime(morning.toMSecsSinceEpoch()), "09:05");
  EXPECT_EQ(TimeFormatUtil::formatTime(lastYear.toMSecsSinceEpoch()),
            QString("%1-%2").arg(lastYear.date().month()).arg(lastYear.date().day()));
  // Months and days have no leading zero, unlike the hours and minutes of today.
  EXPECT_EQ(TimeFormatUtil::formatTime(QDateTime({2014, 7, 3}, {9, 5}).toMSecsSinceEpoch()), "7-3");
  EXPECT_EQ(TimeFormatUtil::formatTime(0), "");
}

}  // namespace
}  // namespace velmora
