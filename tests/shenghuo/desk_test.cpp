/*
 * Checks the first screen of a merchant who has logged in: appointments on top, then the comment
 * and the customers' chats. A test prepares the data of the local server and acts by taps, scrolls
 * and pulls. To fix the order of events, it holds the answer of a page and releases it later, or
 * makes the page fail. The result is read from the rows, the hints and the calls that the server
 * has recorded.
 */
#include "ShopStory.h"
#include "events/MainScreenEvents.h"
#include "localserver/leads/Leads.h"
#include "model/Chat.h"
#include "model/UserInfo.h"
#include "runtime/ListBase.h"
#include "ui/widgets/EffectGroup.h"
#include "ui/widgets/NetStateTip.h"

namespace velmora {
namespace {

class ShopDesk : public ShopStory {
 protected:
  void write(int customer) {
    customers().say(FIRST_CUSTOMER + quint64(customer), SHOP, QString("留言%1号").arg(customer));
    wait(2);
  }
  // Returns the rows from the top: the phone numbers of the appointments, the comment, and the customers' messages.
  QStringList rows() { return scrollToEnd().filter(QRegularExpression(R"(^135\d{8}$|^我的评价$|^留言)")); }
  void confirm(const QString& phone) {
    readHints();  // a hint may contain "确认" and be tapped in place of the button
    tap(Target("确认").near(phone));
  }
};

TEST_F(ShopDesk, ShowsOrdersThenCommentAndNineChatsByTimeAndAConfirmedOrderStaysAway) {
  orders().swapItemsAt(0, 1);  // the desk sorts them by time itself
  const QString newest = orders()[1].phone, middle = orders()[0].phone, oldest = orders()[2].phone;
  QStringList expected{newest,    middle,    oldest,    "留言1号", "留言2号", "我的评价", "留言3号",
                       "留言4号", "留言5号", "留言6号", "留言7号", "留言8号", "留言9号"};
  logIn(demo::SHOP);
  // Customer 12 writes first and customer 1 last, so chat 1 is the newest. Chats 10 to 12 are the
  // oldest and find no place among the nine.
  for (int customer = 12; customer >= 1; --customer) {
    // The comment gets a time between two messages: message 3 was followed by a wait, and message
    // 2 is still to come. Hence it stands below 留言2号 and above 留言3号.
    if (customer == 2) comments().of(SHOP).first().first.time = Clock::instance().now() - 1000;
    write(customer);
  }
  pull();
  EXPECT_EQ(rows(), expected);

  restart();
  EXPECT_EQ(rows(), expected);

  scrollTo(oldest);
  confirm(oldest);
  EXPECT_EQ(get<EffectGroup>().numChildren(), 1);
  see("确认成功，您可到“我的预约”查看");
  // The signature covers the shop's number, the appointment's id and the key, in this order, and
  // is sent as MD5 in hex. The key itself must not reach the log, which is checked below.
  const QString signedText = QString::number(SHOP) + orders()[2].id + "q7Tm2xK9aV";
  EXPECT_EQ(page("transimit/sellercomfirm").values("sn"),
            QStringList(QCryptographicHash::hash(signedText.toUtf8(), QCryptographicHash::Md5).toHex()));
  EXPECT_EQ(orders()[2].state, localserver::Appointments::DONE);
  EXPECT_EQ(log.lines.filter("q7Tm2xK9aV"), QStringList());

  write(12);
  see("留言12号");
  // The confirmed order has left index 2, so the chat that has just spoken takes this place below
  // the two other appointments. Nine chats remain the limit: 12 and 1 to 8 stay, 留言9号 drops out.
  expected.replace(2, "留言12号");
  expected.removeLast();
  EXPECT_EQ(rows(), expected);
}

TEST_F(ShopDesk, TwoOrdersFlyAtOnceAndAnOlderPageBringsNeitherBack) {
  logIn(demo::SHOP);
  // The load that pull() starts stays unanswered until both orders are confirmed, so its answer
  // reaches a desk that has already let them go.
  page("getsellerpage").next().hold();
  pull();
  EffectGroup& flights = get<EffectGroup>();
  QList<int> flying;
  // Records the number of flights at each start. The second entry is 2 only if the first row is
  // still flying when the second one sets off.
  flights.addEventListener(EffectGroup::EFFECT_BEGIN, [&](EventObject&) { flying.append(flights.numChildren()); });
  confirm(orders()[0].phone);
  confirm(orders()[1].phone);
  EXPECT_EQ(flying, QList({1, 2}));
  wait(2);
  page("getsellerpage").release();
  wait(3);
  EXPECT_EQ(rows(), QStringList({orders()[2].phone, "我的评价"}));
}

TEST_F(ShopDesk, AnOrderThatIsConfirmedLateGoesAlsoWhileAnotherOneIsOnItsWay) {
  logIn(demo::SHOP);
  const QString late = orders()[0].phone, next = orders()[1].phone;
  page("transimit/sellercomfirm").next(2).hold();
  confirm(late);
  see("确认还没有收到回复", 16);
  confirm(next);
  // Answers the first confirmation alone. Its row must go although the merchant has been told that
  // no reply came, while the other row waits for its own answer.
  page("transimit/sellercomfirm").release(0);
  waitUntil([&] { return !shows(late); });
  EXPECT_TRUE(shows(next));
  page("transimit/sellercomfirm").release();
  waitUntil([&] { return !shows(next); });
}

TEST_F(ShopDesk, AnOrderThatIsConfirmedBelowAChatIsToldOnce) {
  logIn(demo::SHOP);
  const QString phone = orders()[0].phone;
  page("transimit/sellercomfirm").hold();
  confirm(phone);
  // Hold back the list of orders: the desk must remove the confirmed order without loading the list again.
  page("getsellerpage").hold();
  openChat();
  page("transimit/sellercomfirm").release();
  see("确认成功");
  // Takes away the hint that has just been seen, so that the empty hint() further down proves that
  // the desk does not tell the success a second time.
  readHints();
  while (screen() == "ChatView") ASSERT_TRUE(back());
  wait(2);
  EXPECT_EQ(hint(), "");
  EXPECT_FALSE(shows(phone));
}

TEST_F(ShopDesk, AnOrderThatIsOutOfSightGoesWithoutAFlight) {
  for (int i = 0; i < 12; ++i) server.get<localserver::Appointments>().book(SHOP, 12 - i);
  logIn(demo::SHOP);
  page("transimit/sellercomfirm").next().hold();
  ListBase& list = get<ListBase>();
  confirm(orders()[0].phone);
  list.scrollToEnd();
  wait(1);
  page("transimit/sellercomfirm").release();
  EXPECT_EQ(hint(), "确认成功，您可到“我的预约”查看");
  EXPECT_FALSE(rows().contains(orders()[0].phone));
}

TEST_F(ShopDesk, AnOrderThatHasJustTakenAnothersPlaceIsNotConfirmedForIt) {
  logIn(demo::SHOP);
  const QString meant = orders()[0].id;
  const Button& button = get<Button>(Target("确认").near(orders()[0].phone));
  const QPointF at = button.toStage({button.width() / 2, button.height() / 2});
  const QString newest = server.get<localserver::Appointments>().book(SHOP).phone;
  const ListBase& list = get<ListBase>();
  const int before = list.items()->count();
  Framework::getInstance().broadcast(IMEvent::MAININTERFACE_ACTIVE, 0);  // as if the merchant had come back to the desk
  while (list.items()->count() == before) wait(0.02);
  wait(0.02);
  // The tap lands just after the rows have shifted. The call must still name the order that stood
  // at this place before.
  touch(at);
  wait(2);
  EXPECT_EQ(page("transimit/sellercomfirm").last().value("orderid"), meant);
  confirm(newest);
  EXPECT_EQ(page("transimit/sellercomfirm").count(), 2);
}

TEST_F(ShopDesk, AConfirmationThatFailsSaysSoAndLoadsTheOrdersAgain) {
  logIn(demo::SHOP);
  const QString phone = orders()[0].phone;
  for (const auto& [fault, words] : {std::pair{"fail", "确认还没有收到回复"}, {"refuse", "确认失败！"}}) {
    addFault(server.calls, QString("/yellowpage/transimit/sellercomfirm next 1 ") + fault);
    confirm(phone);
    see(words);
  }
  EXPECT_EQ(page("transimit/sellercomfirm").count(), 2);
  server.get<localserver::Appointments>().key = "anotherKey";
  confirm(phone);
  EXPECT_EQ(hint(), "确认失败！\n上一次可能已经成功，请先查看结果");
  see(phone);
  // The server's key is still a different one, so this attempt cannot succeed either. The row goes
  // because a failure loads the orders again.
  orders()[0].state = localserver::Appointments::ABORTED;
  confirm(phone);
  waitUntil([&] { return !shows(phone); });
}

TEST_F(ShopDesk, KeepsItsRowsWhenLoadingFailsOrTheLineIsDown) {
  logIn(demo::SHOP);
  const QStringList before = rows();
  page("getshopcomment").fail();
  for (const auto& [fault, said] :
       {std::pair{"refuse -1 店铺审核中", "店铺审核中"}, {"garble", "数据异常！"}, {"fail", ""}}) {
    addFault(server.calls, QString("/yellowpage/getsellerpage next 1 ") + fault);
    pull();
    EXPECT_EQ(hint(), said);
  }

  // imLogin is static, so it must get its old value back at the end, or later tests would start
  // with the changed one.
  const QScopedValueRollback refusesOffline(UserInfo::imLogin, true);
  Framework::getInstance().bean<UserInfo>("userInfo")->setIsOffline(true);
  Framework::getInstance().broadcast(IMEvent::USER_STATUS_CHANGE, int(UserInfo::OFFLINE));
  see(a<NetStateTip>());
  tap("系统消息");
  EXPECT_EQ(screen(), "MainInterface");
  EXPECT_EQ(rows(), before);
  for (const auto& session : server.get<localserver::IMServer>().sessions()) session->reset();
  waitUntil([this] { return !shows(a<NetStateTip>()); }, 60);
}

TEST_F(ShopDesk, OpensWhatTheHubsRowsStandFor) {
  orders().clear();
  logIn(demo::SHOP);
  server.get<localserver::Leads>().select(FIRST_CUSTOMER + 1, SHOP, "想每周保洁一次");
  write(0);
  const std::pair<const char*, const char*> doors[] = {{"精选客户", "YongHuTuiJianView"},
                                                       {"访客足迹", "FangKeZuJiView"},
                                                       {"Velmora团队", "VelmoraTeamView"},
                                                       {"系统消息", "SystemMessageView"},
                                                       {"留言0号", "ChatView"}};
  for (const auto& [row, opened] : doors) {
    tap(row);
    EXPECT_EQ(screen(), opened);
    back();
  }
  EXPECT_EQ(reported("sh_show_view_im_slot").size(), 1);
  logIn(demo::OTHER.as(demo::SHOP.trade));
  EXPECT_EQ(rows(), QStringList());
}

TEST_F(ShopDesk, TheContactsHoldTheChatsThatItHasNoRoomFor) {
  logIn(demo::SHOP);
  // Ten customers are one more than the desk shows. Number 10 writes first, so it is the one that
  // is left out.
  for (int customer = 10; customer >= 1; --customer) write(customer);
  EXPECT_EQ(rows().count("留言10号"), 0);
  tap("联系人");
  tap("吴建军");
  see("留言10号");
  EXPECT_FALSE(shows("加客户"));  // a shop has no customer book
  logIn(demo::OTHER);
  EXPECT_TRUE(ChatConfig::SHOW_VISITORS_CARDS);
}

}  // namespace
}  // namespace velmora
