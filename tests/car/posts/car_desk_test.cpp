/*
 * Checks the dealer's desk: its figures, its rows, and the tabs and pushes that a membership
 * allows. The tests change the demo server's data, then log in, come back to the desk or broadcast
 * an event, and compare what is shown. A change counts only from the next such step, so the order
 * of the lines matters.
 */
#include "CarStory.h"
#include "car/desk/CarWorkbench.h"
#include "model/CarWorkbenchData.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"

namespace velmora {
namespace {

using testing::Each;
using testing::ElementsAre;

class CarDesk : public CarStory {
 protected:
  // Waits for answers under way, then returns yesterday's visits, yesterday's new cars and
  // fangKeCount, in the order the matchers below expect.
  std::array<int, 3> figures() {
    wait(1);
    const auto& desk = get<CarWorkbench>();
    return {desk.yesterdayVisit(), desk.yesterdayNew(), desk.fangKeCount()};
  }
  void showAgain() {
    tap("消息");
    tap("工作台");
  }
};

TEST_F(CarDesk, TheMembershipDecidesOnDeskTabsAndPushes) {
  enter();
  for (const char* text : {"刷新", "精准推广", "优先推送", "批量推送"}) EXPECT_TRUE(shows(text)) << text;

  // Type 8 keeps 精准推广 but has no pushes, so even the mark 推送中 goes, though two cars are pushed.
  setMembership(8);
  enter();
  EXPECT_TRUE(shows("精准推广"));
  EXPECT_TRUE(shows("搜索车源标题"));
  for (const char* text : {"优先推送", "批量推送", "推送中"}) EXPECT_FALSE(shows(text)) << text;
  EXPECT_EQ(server[LIST].values("qrn_type").last(), "8");
  tap(title(FIRST));
  see("刷新车源");
  EXPECT_FALSE(shows("优先推送"));

  // Uses logIn, as enter() would tap 车源管理, which type 7 does not offer.
  setMembership(7);
  logIn(demo::DEALER);
  see("我的信息");
  EXPECT_FALSE(shows("车源管理"));
}

TEST_F(CarDesk, ItsFiguresFollowTheServerAndOutlastAFailure) {
  person().counts.set_remind_count(11);
  logIn(demo::DEALER);
  see("显示中74 刷新12 精准推广3 优先推送2");
  const auto yesterday = server.get<localserver::Posts>().yesterdayOf(person());
  const int visits = int(yesterday.yesterday_visit_count()), added = int(yesterday.yesterday_add_count());
  EXPECT_THAT(figures(), ElementsAre(visits, added, 11));
  see("11次");

  // Each call fails once. What it delivers must keep its last value, while the remind count still
  // goes from 11 to 0.
  for (const char* call : {"vip.get_issue_info", "ershouche.get_post_count"}) server[call].next().fail();
  person().counts.set_remind_count(0);
  showAgain();
  EXPECT_THAT(figures(), ElementsAre(visits, added, 0));
  see("显示中74");

  tap("车源管理");
  person().posts.removeLast();
  back();
  see("显示中73");

  // The desk is in view this time, so the event alone has to make it count again.
  person().posts.removeLast();
  Framework::getInstance().broadcast(CarPostEvent::POST_TAKEN);
  see("显示中72");
}

TEST_F(CarDesk, NothingOfOneDealerRemainsForTheNext) {
  enter();
  tap(title(FIRST));
  see("未使用");
  // The reference is to the second dealer's copy, so the changes below leave the first dealer's
  // membership as it was.
  auto& membership = person(demo::OTHER).membership = person().membership;
  membership.mutable_vip_infos(0)->set_qrn_type(11);
  membership.mutable_vip_infos(0)->clear_city_id();
  // With these calls failing, any figure on the desk could only be left over from the first
  // dealer.
  for (const char* call : {"vip.get_issue_info", "vip.get_recommend_count", "ershouche.get_post_count"})
    server[call].fail();
  const int lists = server[LIST].count();

  logIn(demo::OTHER.as(demo::DEALER.trade));
  see("显示中-- 刷新-- 精准推广-- 优先推送--");
  EXPECT_THAT(figures(), Each(0));
  EXPECT_FALSE(CarWorkbenchData::getInstance().money.value());
  tap("车源管理");
  see("厢式小货车");
  EXPECT_FALSE(shows(title(FIRST)));
  EXPECT_THAT(server[LIST].values("qrn_type").mid(lists), ElementsAre("11"));
  tap("厢式小货车");
  tap("优先推送");
  EXPECT_EQ(server["vip.get_push_remain_count"].last().value("city_id"), "1");
}

TEST_F(CarDesk, ItsRowsLeadOnAndTheBoardIsNewOnce) {
  logIn(demo::DEALER);
  tap("常用工具");
  EXPECT_THAT(popUp(), ElementsAre("发图助手"));
  back();
  for (const char* entry : {"我的客户", "访客", "发布"}) {
    tap(entry);
    waitUntil([&] { return screen() != "MainInterface"; });
    tap("返回");
  }
  // Checked here because 发布 is tapped again below.
  EXPECT_EQ(reported("car_current_visit_click").size(), 1);
  EXPECT_EQ(reported("car_publish_click_workbench").size(), 1);

  Framework::getInstance().bean<UserInfo>("userInfo")->setIsOffline(true);
  tap("发布");
  see("草稿箱");  // the drafts can be used offline, too
  tap("确定");    // closes the message that the app is offline
  tap("返回");
  Framework::getInstance().bean<UserInfo>("userInfo")->setIsOffline(false);

  see(icon("icon_new.png"));
  tap("急求急售");
  // The restart shows that the app remembers the visit to the board, not just the running screen.
  restart();
  see("急求急售");
  EXPECT_FALSE(shows(icon("icon_new.png")));
}

}  // namespace
}  // namespace velmora
