/*
 * Tests the daily check-in at communities, on its own screen and in the offer that pops up on the
 * desk after a login. The tests prepare the server's record of a broker and the phone's position,
 * walk through the app, and compare the texts shown with the requests sent. A failure set with
 * next() hits one request, and one without it lasts until mend(). Held answers are released later
 * to prove that late news does not overwrite newer data. The position and the record have to be
 * set before the step that reads them.
 */
#include "driver/Story.h"
#include "events/NotificationEvents.h"
#include "house/checkin/CheckInRows.h"
#include "localserver/pay/Till.h"
#include "localserver/people/People.h"
#include "platform/PlatformManager.h"
#include "platform/desktop/DeviceFiles.h"
#include "runtime/Limits.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"
#include "user/Profile.pb.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// This broker is not a member, so the first tab is BaseDeskView, not HouseDeskView.
constexpr Merchant NEW_BROKER = demo::OTHER.as("我是房产经纪人");

class CheckingIn : public Story {
 protected:
  // Sets the phone's position to 国贸, where 光华里 is the nearest community.
  void standInGuomao() {
    // The file is closed, and thereby written out, when this function returns, so the position can
    // be read from then on.
    QFile file(DeviceFiles::path("location.json"));
    ASSERT_TRUE(QDir().mkpath(QFileInfo(file).path()) && file.open(QIODevice::WriteOnly));
    file.write(R"({"latitude": 39.914, "longitude": 116.4545})");
  }
  // Returns the server's own record, not a copy. A change reaches the app with its next request,
  // while an open screen still shows the old state, which some tests use on purpose.
  proto::sign::CGetStateResp& stateOf(const Merchant& merchant) {
    return server.get<localserver::People>().find(merchant.uid)->checkIn;
  }
  void open(const Merchant& merchant = demo::BROKER) {
    logIn(merchant);
    tap("小区签到");
  }
  void openNearGuomao(const Merchant& merchant = demo::BROKER) {
    standInGuomao();
    open(merchant);
  }
  // Every open community has the same button, so the one near the name is taken. The name has to
  // be in view; call scrollTo() first if it may not be.
  void checkInAt(const char* community) { tap(Target("立即签到").near(community)); }
  // Returns which of these communities the list shows, from the top, and among them the heading "附近小区", which
  // stands above the nearby ones.
  QStringList listed() {
    static const QStringList names{"附近小区", "富力城", "建外SOHO", "苹果社区", "光华里"};
    readHints();
    QStringList shown = scrollToEnd();
    shown.removeIf([](const QString& text) { return !names.contains(text); });
    return shown;
  }
};

// The screen lists three recent communities above the heading and the nearby ones below it. A
// check-in at a nearby one moves it to the top and pushes the last recent one, 苹果社区, below the
// heading.
TEST_F(CheckingIn, AFourthCommunityGoesToTheTopAndOnlyOnce) {
  openNearGuomao();
  see("您已连续签到12天，客户浏览了48次");
  see("当前位置：北京朝阳国贸");
  EXPECT_THAT(listed(), ElementsAre("富力城", "建外SOHO", "苹果社区", "附近小区", "光华里"));
  scrollTo("光华里");
  checkInAt("光华里");
  EXPECT_EQ(hint(), "签到成功\n还可以签到1个小区");
  EXPECT_THAT(listed(), ElementsAre("光华里", "富力城", "建外SOHO", "附近小区", "苹果社区"));
  for (const auto& [field, value] :
       {std::pair("name", "陈丽华"), {"company", "国贸安居房产"}, {"cate_id", "0"}, {"latitude", "39.914"}})
    EXPECT_THAT(server["sign.sign_in"].values(field), ElementsAre(value));

  scrollTo("最近签到");
  // The button of a community that is done sends no request and opens no other screen, hence the
  // count of one.
  tap(Target("已签到").near("光华里"));
  EXPECT_EQ(server["sign.sign_in"].count(), 1);
  EXPECT_EQ(screen(), "BrokerRegistrationView");

  // The app does not know of this check-in, so it sends its own. The refusal has to mark the
  // community as done, just as a success would, which makes it the third one marked.
  stateOf(demo::BROKER).add_signed_vilage_id(50122);  // checked in there with another phone
  checkInAt("建外SOHO");
  EXPECT_EQ(hint(), "签到失败\n此小区已经签到");
  readHints();
  see(Target("已签到").nth(2));

  // The same refusal once more, this time on the community's own page.
  stateOf(demo::BROKER).add_signed_vilage_id(50126);
  scrollTo("苹果社区");
  tap("苹果社区");
  tap("立即签到");
  EXPECT_EQ(hint(), "签到失败\n此小区已经签到");
  EXPECT_EQ(reported("house_broker_registration_post_click").size(), 5);
  EXPECT_EQ(reported("house_broker_registration_post_result").filter("communityId=50123").size(), 1);
}

TEST_F(CheckingIn, TheDayIsUsedUpAndWithoutAPositionZerosAreSent) {
  // Without a real name the request carries "fangchan" in its place, as checked below.
  server.get<localserver::People>().find(demo::BROKER.uid)->profile.remove(proto::user::USER_FIELD_REAL_NAME);
  open();
  server["sign.sign_in"].next().refuse(400001);
  checkInAt("建外SOHO");
  EXPECT_EQ(hint(), "签到失败\n请重新尝试");
  stateOf(demo::BROKER).set_remain_sign_count(1);
  checkInAt("建外SOHO");
  EXPECT_EQ(hint(), "签到成功\n今日签到已满");
  checkInAt("苹果社区");
  EXPECT_EQ(hint(), "今日签到已满，明日可继续签到");
  // Three zeros for three taps: the tap after the last check-in of the day is sent as well.
  EXPECT_THAT(server["sign.sign_in"].values("longitude"), ElementsAre("0", "0", "0"));
  EXPECT_EQ(server["sign.sign_in"].last().value("name"), "fangchan");
  see("暂时未获取到定位数据", 10);
  tap("取消");
  EXPECT_THAT(listed(), ElementsAre("建外SOHO", "富力城", "苹果社区"));
}

TEST_F(CheckingIn, ACommunityThatDropsOutOfTheRecentOnesKeepsItsCheckIn) {
  // Four check-ins are made here, one more than the recent communities have room for.
  stateOf(demo::BROKER).set_remain_sign_count(4);
  openNearGuomao();
  for (const char* community : {"苹果社区", "光华里", "新城国际", "九龙花园"}) {
    scrollTo(community);
    checkInAt(community);
    readHints();
  }
  // The four from the loop and the one that the broker had before. Those that left the recent ones
  // have to keep their mark among the nearby ones.
  EXPECT_EQ(scrollToEnd().count("已签到"), 5);
}

TEST_F(CheckingIn, TheNextBrokerSeesNothingOfTheFormer) {
  for (const Merchant& broker : {demo::BROKER, NEW_BROKER}) {
    // Both brokers get the same numbers, so the sentence is the same for both and only the
    // communities tell whose data is shown.
    stateOf(broker).set_sign_day_count(5);
    stateOf(broker).set_visit_count(12);
  }
  open();
  see("富力城");
  open(NEW_BROKER);
  see("您已连续签到5天，客户浏览了12次");
  EXPECT_FALSE(shows("富力城"));

  // With the state unreadable, the screen has to say that there is no record, and not show the
  // five days of the broker before.
  server["sign.get_state"].fail();
  open();
  see("您还没有签到记录，赶快签到！");
}

TEST_F(CheckingIn, EachLoadThatFailsCanBeTriedAgainAndAgain) {
  standInGuomao();
  logIn(demo::BROKER);
  const std::pair<const char*, QString> loads[] = {{"sign.get_state", "获得签到状态数据超时"},
                                                   {"sign.get_last_vilage", "获得最近签到数据超时"}};
  for (const auto& load : loads) server[load.first].fail();
  // This failure lasts as well, but brings up no question while the recent communities can be
  // read.
  server["sign.get_near_vilage"].fail();
  tap("小区签到");
  // For each load: the first failure asks, trying again fails once more, and only after mend()
  // does it succeed. The second load's question can come only when the first load is through.
  for (const auto& [call, text] : loads) {
    EXPECT_EQ(alert(), "由于您的网络速度较慢，" + text);
    tap("重新加载");
    see(text);
    server[call].mend();
    tap("重新加载");
  }
  see("富力城");
  wait(1);
  EXPECT_THAT(popUp(), IsEmpty()) << "he reads on";

  back();
  server["sign.get_state"].fail();
  tap("小区签到");
  // After a cancelled question the screen can be opened again and asks anew. Leaving it while the
  // question is open takes the question away too.
  tap("取消");
  tap("小区签到");
  see("获得签到状态数据超时");
  back();
  EXPECT_EQ(screen(), "MainInterface");
  EXPECT_THAT(popUp(), IsEmpty());
  // Two tries for each of the two loads.
  EXPECT_EQ(reported("data_loading_fail_retart_click").size(), 4);
  EXPECT_EQ(reported("data_loading_fail_cancel_click").size(), 1);

  server["sign.get_state"].mend();
  open(NEW_BROKER);
  // This broker has no recent communities to read, so here the failed load of the nearby ones is
  // told.
  see("获得附近小区数据超时");
  server["sign.get_near_vilage"].mend();
  tap("重新加载");
  see("光华里");
}

TEST_F(CheckingIn, APositionThatComesLateOrWithoutItsPlaceWillDo) {
  open(NEW_BROKER);
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));  // the system asks whether the app may use the position
  wait(11);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  see("暂时未获取到定位数据", 11);
  standInGuomao();
  // The position is known now, but not the name of the place. The nearby communities have to come
  // all the same, just without the line that names the place.
  server["/api/map/zbForVelmora/"].fail();
  tap("重新加载");
  see("光华里", 61);
  EXPECT_FALSE(shows("当前位置"));
  checkInAt("光华里");
  see("您已连续签到1天");
}

TEST_F(CheckingIn, ABrokenStreakIsToldOnceAndAPushOpensOneScreen) {
  stateOf(demo::BROKER).set_sign_day_count(0);
  stateOf(demo::BROKER).set_is_interrupt(true);
  openNearGuomao();
  EXPECT_EQ(hint(), "由于您昨日中断签到，签到数据已归零");
  readHints();
  back();
  // The push is clicked twice. The second click must not open a second screen, so two views
  // remain, and the broken streak is not told again.
  for (int taps = 0; taps < 2; ++taps) {
    Framework::getInstance().broadcast(IMEvent::MIPUSH_CLICK, QString("mipush"), QString("fc_sign"));
    see("建外SOHO");
  }
  EXPECT_EQ(hint(), "");
  EXPECT_EQ(ViewNavigator::instance().numViews(), 2);
  EXPECT_THAT(scrollToEnd().filter("我已连续签到"), IsEmpty());
}

TEST_F(CheckingIn, TheRankingFollowsACheckInAndSoDoesTheListBelowIt) {
  openNearGuomao();
  server["sign.get_vilage_rank"].next().fail();
  tap("光华里");
  see("加载排名数据失败");
  // Both requests stay out until the release. The first one counts and the second one repeats it,
  // yet the broker has to be told of a success and of a streak of one day.
  server["sign.sign_in"].hold();
  for (int taps = 0; taps < 2; ++taps) {
    tap("立即签到");
    see("签到还没有收到回复", 16);
    readHints();
  }
  server["sign.sign_in"].release();
  see("签到成功");
  EXPECT_EQ(server["sign.sign_in"].count(), 2);
  readHints();
  see("已签到");
  see("我已连续签到1天，排第");
  EXPECT_TRUE(scrollToEnd().contains("陈丽华"));
  back();
  EXPECT_EQ(listed().first(), "光华里");
}

TEST_F(CheckingIn, OfThousandsTheFirstHundredsAreShownAndARankOfManyDigitsFitsItsDisc) {
  proto::sign::CGetNearVilageResp near;
  proto::sign::CGetVilageRankResp ranking;
  // Both lists get 3000 rows, of which only limits::ROWS may become elements. The ranks start at
  // 12345, so that a number of five digits has to fit its disc.
  for (int i = 0; i < 3000; ++i) {
    near.add_vilage_infos()->set_vilage_name("第" + std::to_string(i) + "区");
    ranking.add_rank_infos()->set_rank(12345 + i);
  }
  server["sign.get_near_vilage"].say(QByteArray::fromStdString(near.SerializeAsString()));
  server["sign.get_vilage_rank"].say(QByteArray::fromStdString(ranking.SerializeAsString()));
  openNearGuomao();
  tap("富力城");
  const Label& rank = get<Label>("12345");
  EXPECT_LT(rank.width(), rank.parent()->width());
  EXPECT_EQ(get<BrokerRankListRender>("12345").parent()->numChildren(), limits::ROWS);
  back();
  scrollTo("第0区");
  EXPECT_EQ(get<BrokerStationRenderer>("第0区").parent()->numChildren(), limits::ROWS);
}

TEST_F(CheckingIn, AHistoryPageThatFailedIsAskedForAgain) {
  openNearGuomao();
  tap("富力城");
  // Page 1 fails once and is asked for again by a tap. Page 2 fails once too and is asked for
  // again while scrolling, so the requests are 1, 1, 2, 2, 3.
  server["sign.get_history"].next().fail();
  server["sign.get_history"].with("pagenum", "2").next().fail();
  tap("签到记录");
  EXPECT_EQ(hint(), "网络不给力哦～～");
  // A failed page must not look like an empty history.
  EXPECT_FALSE(shows("暂无签到信息"));
  tap("重试");
  see("富力城 签到");
  see("今天 ");
  QStringList history;
  // Scrolls again and again, since reaching the end is what brings the next page, until all 44
  // entries are there.
  waitUntil([&] { return (history = scrollToEnd()).filter(" 签到").size() == 44; }, 60);
  EXPECT_EQ(history.filter("今天 ").size(), 1);
  EXPECT_THAT(server["sign.get_history"].values("pagenum"), ElementsAre("1", "1", "2", "2", "3"));
}

TEST_F(CheckingIn, AnOldAnswerTakesNoCheckInBack) {
  standInGuomao();
  // This request is made before the check-in, so its answer knows nothing of it. When it arrives
  // afterwards, the desk has to keep the one day.
  server["sign.get_state"].next().hold();
  startLogin(NEW_BROKER);
  tap("立即签到");
  see("今日礼包已领取，明日再来");
  tap("确定");
  server["sign.get_state"].release();
  // Gives the late answer time to do harm; without the pause, the check below could pass before it
  // arrives.
  wait(1);
  see("连续签到1天，客户浏览0次");
}

TEST_F(CheckingIn, NorDoesTheAnswerToAScreenThatHeHasLeft) {
  standInGuomao();
  startLogin(NEW_BROKER);
  tap("以后再说");
  // Only the first opening of the screen is held. The second one gets its answer, the check-in
  // follows, and then the old answer arrives.
  server["sign.get_state"].next().hold();
  tap("小区签到");
  back();
  tap("小区签到");
  checkInAt("光华里");
  server["sign.get_state"].release();
  wait(1);
  see("您已连续签到1天，客户浏览了0次");
}

using CheckInOffers = CheckingIn;

// CheckInOffers is the same fixture under another name, for the tests of the offer on the desk.
TEST_F(CheckInOffers, ComeOnceALoginOnEitherDesk) {
  standInGuomao();
  startLogin(demo::BROKER);
  see("附近小区：光华里");
  tap("以后再说");
  tap("消息");
  tap("工作台");
  EXPECT_THAT(popUp(), IsEmpty());
  // One request shows that coming back to the desk neither offers nor looks for communities a
  // second time.
  EXPECT_EQ(server["sign.get_near_vilage"].count(), 1);

  startLogin(NEW_BROKER);
  tap("立即签到");
  see("获得1元推广费用");
  // The balance includes the reward of 1 yuan for this check-in.
  EXPECT_EQ(server.get<localserver::Till>().yuanOf(*server.get<localserver::People>().find(NEW_BROKER.uid)), 227.5);
  see("今日礼包已领取，明日再来");
  for (const Target& day : {icon("brokerMoney.png"), icon("brokerGift_1.png").nth(4), icon("brokerGift.png")}) see(day);
  tap("确定");
  see("连续签到1天");
  // Each of these is reported once, over the logins of both brokers.
  for (const char* key : {"operations_close_click", "desk_click", "operations_OK_click"})
    EXPECT_EQ(reported(QString("house_broker_registration_") + key).size(), 1) << key;

  // After today's check-in, the app does not offer another one at its next start: the server would refuse it for the
  // same community.
  restart();
  see("连续签到1天");
  EXPECT_THAT(popUp(), IsEmpty());

  stateOf(demo::BROKER).set_remain_sign_count(0);  // no check-ins are left for today, so none is offered
  startLogin(demo::BROKER);
  see("连续签到12天");
  EXPECT_THAT(popUp(), IsEmpty());
}

TEST_F(CheckInOffers, TakeNoTapThatWasMeantForTheDesk) {
  standInGuomao();
  server["sign.get_near_vilage"].hold();
  startLogin(demo::BROKER);
  see("小区签到");
  server["sign.get_near_vilage"].release();
  see("附近小区：光华里");
  const Element& button = get<Button>("立即签到");
  // The touch lands on the middle of the button at the moment the offer appears, like a finger
  // that was aiming at the desk. It must neither check in nor close the offer.
  touch(button.toStage({button.width() / 2, button.height() / 2}));
  wait(1);
  EXPECT_EQ(server["sign.sign_in"].count(), 0);
  see("附近小区：光华里");
}

TEST_F(CheckInOffers, ShowTheirGiftsWithinANarrowPanel) {
  // The size is set before the login, so that the panel is laid out for the narrow stage from the
  // start.
  stage().setSize(532, 900);
  standInGuomao();
  startLogin(NEW_BROKER);
  tap("立即签到");
  see("今日礼包已领取，明日再来");
  // The row is two levels above the label of the fourth day, and its parent is the strip that it
  // must not stick out of on either side.
  const Element &row = *get<Label>("第四天").parent()->parent(), &strip = *row.parent();
  EXPECT_GE(row.x(), 0);
  EXPECT_LE(row.x() + row.width(), strip.width());
}

TEST_F(CheckInOffers, WaitForTheDeskAndShowANameAsItIsWritten) {
  standInGuomao();
  proto::sign::CGetNearVilageResp near;
  // The name contains markup on purpose: the offer has to show the signs themselves, not bold
  // text.
  near.add_vilage_infos()->set_vilage_name("<b>光华里</b>");
  server["sign.get_near_vilage"].say(QByteArray::fromStdString(near.SerializeAsString()));
  server["sign.get_near_vilage"].hold();
  startLogin(demo::BROKER);
  tap("租房管理");
  // The communities arrive while another screen covers the desk. The offer has to wait and appear
  // only when the desk is back.
  server["sign.get_near_vilage"].release();
  wait(1);
  EXPECT_FALSE(shows("附近小区"));
  while (screen() != "MainInterface") ASSERT_TRUE(back());
  see("附近小区：<b>光华里</b>");
}

TEST_F(CheckInOffers, ComeWithAPositionThatIsLate) {
  startLogin(demo::BROKER);
  see("小区签到");
  wait(3);
  // Without a position there is no offer; the position fetched below brings it without another
  // login.
  EXPECT_THAT(popUp(), IsEmpty());
  standInGuomao();
  PlatformManager::instance().locationManager().getNowLocation();
  see("附近小区：光华里");
}

TEST_F(CheckInOffers, AreNotTakenBackByTheAnswerToAScreenThatHeHasLeft) {
  startLogin(NEW_BROKER);
  see("小区签到");
  wait(3);
  // The state is asked for by a screen that is left at once. The check-in is made through the
  // offer, and the old answer comes last.
  server["sign.get_state"].next().hold();
  tap("小区签到");
  back();
  standInGuomao();
  PlatformManager::instance().locationManager().getNowLocation();
  tap("立即签到");
  see("今日礼包已领取，明日再来");
  tap("确定");
  server["sign.get_state"].release();
  wait(1);
  see("连续签到1天，客户浏览0次");
}

TEST_F(CheckInOffers, ComeLaterWhenTheCommunitiesCouldNotBeRead) {
  standInGuomao();
  server["sign.get_near_vilage"].fail();
  startLogin(demo::BROKER);
  see("小区签到");
  wait(3);
  tap("消息");
  // The failure at the login must not use up the offer: the next visit to the desk's tab asks
  // again.
  server["sign.get_near_vilage"].mend();
  tap("工作台");
  see("附近小区：光华里");
}

TEST_F(CheckInOffers, LeaveAnotherPopUpAloneAndNameTheOnlyCategory) {
  standInGuomao();
  // Removes the first two memberships. The one that is left gives the request its category, 12,
  // where the broker with all of them sends 0.
  server.get<localserver::People>().find(demo::BROKER.uid)->membership.mutable_vip_infos()->DeleteSubrange(0, 2);
  server["sign.get_near_vilage"].hold();
  startLogin(demo::BROKER);
  see("小区签到");
  // Another message is open when the communities arrive. The offer must not replace it, and comes
  // with the next visit to the desk.
  AlertView::say("先读这个");
  server["sign.get_near_vilage"].release();
  EXPECT_FALSE(shows("附近小区"));
  tap("确定");
  tap("消息");
  tap("工作台");
  tap("立即签到");
  EXPECT_THAT(server["sign.sign_in"].values("cate_id"), ElementsAre("12"));
}

TEST_F(CheckInOffers, SayHowTheyEndedWithoutAReward) {
  standInGuomao();
  // With this set, a success brings a hint in place of the gifts. The refusal arranged next hits
  // the first of the two offers only.
  stateOf(demo::BROKER).set_is_award(true);
  server["sign.sign_in"].next().refuse(400001);
  startLogin(demo::BROKER);
  tap("立即签到");
  see("请重新尝试");
  tap("小区签到");  // possible again, since the busy cover is gone
  see("最近签到");

  startLogin(demo::BROKER);
  tap("立即签到");
  EXPECT_EQ(hint(), "签到成功\n还可以签到1个小区");
}

}  // namespace
}  // namespace velmora
