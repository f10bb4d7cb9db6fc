/*
 * Drives the broker's desk on the main screen against a scripted local server. Each test prepares
 * the server's answers, logs a broker in, moves between screens, and then compares the rows and
 * figures on view with the calls the server has counted. Answers meant for the first load must be
 * set before logIn, because logging in already makes the desk ask. Leaving for 消息 and returning to
 * 工作台 is how most tests cause another load. Events that lead to other screens are caught by a
 * listener, which turns them into plain text for comparison.
 */
#include "driver/Story.h"
#include "events/PostingEvents.h"
#include "house/desk/HouseDeskView.h"
#include "localserver/leads/Leads.h"
#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "localserver/posts/Posts.h"
#include "mvc/Configuration.h"
#include "services/membership/MemberPosts.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// Records the events by which the desk opens other screens.
class DeskWays : public AbstractLogicModel {
 public:
  // One entry for each event, in order of arrival: the type, a space, and then the category's vid,
  // "member" or nothing.
  QStringList heard;

  // An event whose first argument is no category is read as carrying a bool there, so one
  // registered for this listener must start with either. A rental category gives
  // "show_post_zfviphouse_list_view 8|10".
  void broadcastHandle(const QString& type, const Args& args) override {
    using Category = std::shared_ptr<VipBrokerData>;
    heard.append(type + ' ' + (args.has<Category>(0) ? args.at<Category>(0)->vid : args.at<bool>(0) ? "member" : ""));
  }
};

class BrokersDesk : public Story {
 protected:
  // A reference into the server's own record, so a change made here before logIn is part of what
  // the broker is told. The broker has to exist, as the result of find is not checked.
  velmora::proto::vip::CGetVipInfoResp& membership() {
    return server.get<localserver::People>().find(demo::BROKER.uid)->membership;
  }
  // The names of the rows, from the top.
  QStringList rows() {
    // Texts are kept only if they equal one of these names exactly. A new row has to be added
    // here, or rows() drops it without a word.
    static const QStringList names{"小区签到", "抢房源", "租房管理", "二手房管理", "写字楼",
                                   "商铺",     "厂房",   "常用工具", "我的信息"};
    QStringList shown = scrollToEnd();
    shown.removeIf([](const QString& text) { return !names.contains(text); });
    return shown;
  }
  // The results stand in the order of the calls, so an expectation can list its numbers the same
  // way.
  std::vector<int> counts(const QStringList& calls) {
    std::vector<int> all;
    for (const QString& call : calls) all.push_back(server[call].count());
    return all;
  }
};

TEST_F(BrokersDesk, AsksForItsRowsOnceAndForItsFiguresEachTime) {
  // A clear no is a valid answer: 抢房源 stays away, and the desk does not ask again on its next
  // showing.
  server["/house/getauthority"].say(R"({"respCode":0,"authority":0})");
  logIn(demo::BROKER);
  const localserver::Person& broker = *server.get<localserver::People>().find(demo::BROKER.uid);
  see(QString::number(server.get<localserver::Posts>().yesterdayOf(broker).yesterday_visit_count()));
  see("连续签到12天，客户浏览48次");
  EXPECT_THAT(rows(), ElementsAre("小区签到", "租房管理", "二手房管理", "常用工具"));
  // One question goes out for each category, and the rental row asks for 8 and 10 together as
  // "8|10".
  for (const char* quota : {"/refreshcount", "/promotecount"}) {
    EXPECT_THAT(server[quota].values("cateId"), ElementsAre("8|10", "12"));
    EXPECT_THAT(server[quota].values("productId"), ElementsAre("100301", "100301"));
  }

  tap("消息");
  tap("工作台");
  // Two showings of the desk, the log-in and the return, make two calls each.
  EXPECT_THAT(counts({"sign.get_state", "vip.get_issue_info", "vip.get_recommend_count"}), ElementsAre(2, 2, 2));
  // Two categories on two showings make 4 calls for each quota, while the last two calls are made
  // once and not repeated on the return.
  EXPECT_THAT(counts({"/refreshcount", "/promotecount", "/promotedcount", "/house/getauthority"}),
              ElementsAre(4, 4, 1, 1));
  EXPECT_EQ(rows().size(), 4);
}

TEST_F(BrokersDesk, EachRowShowsItsOwnQuotasAndOpensItsOwnListings) {
  membership().mutable_vip_infos()->DeleteSubrange(2, 1);
  membership().mutable_vip_infos(0)->set_qrn_type(4);
  // Category 29 has no row of its own on the desk, so five quota lines are expected below and not
  // six.
  for (const auto& [id, name] : {std::pair(13, "写字楼"), {14, "商铺"}, {15, "厂房"}, {29, "宠物"}}) {
    auto& category = *membership().mutable_vip_infos(0)->add_cate_infos();
    category.set_cate_id(id);
    category.set_cate_name(name);
  }
  server["/refreshcount"].with("cateId", "8|10").say("21");
  // Neither a page that is no number nor a negative number is taken for a quota; both are shown as
  // "--".
  server["/promotecount"].with("cateId", "12").say("<html>502</html>");
  server["/promotecount"].with("cateId", "13").say("-1024");
  server["/refreshcount"].with("cateId", "13").say("4");
  server["/refreshcount"].with("cateId", "14").say("3");
  server["/promotecount"].with("cateId", "15").say("2");
  Configuration ways;
  ways.bean<DeskWays>("deskWays")
      .on(IMEvent::SHOW_POST_ZFVIPHOUSE_LIST_VIEW)
      .on(IMEvent::SHOW_POST_ESFVIPHOUSE_LIST_VIEW)
      .on(IMEvent::SHOW_POST_VIPHOUSE_LIST_VIEW)
      .on(IMEvent::ENTER_PUBLICATIONTYPE_VIEW);
  ways.init();
  logIn(demo::BROKER);

  EXPECT_THAT(rows(),
              ElementsAre("小区签到", "抢房源", "租房管理", "二手房管理", "写字楼", "商铺", "厂房", "常用工具"));
  // The lines follow the rows from 租房管理 to 厂房. Where no answer was set above, the server's usual
  // figure appears, such as 30 refreshes for category 12 and 10 pushes for category 14.
  EXPECT_THAT(scrollToEnd().filter("剩余"),
              ElementsAre("剩余刷新21次，剩余推送5条", "剩余刷新30次，剩余推送--条", "剩余刷新4次，剩余推送--条",
                          "剩余刷新3次，剩余推送10条", "剩余刷新30次，剩余推送2条"));
  for (const char* row : {"租房管理", "二手房管理", "写字楼"}) {
    scrollTo(row);
    tap(row);
    while (screen() != "MainInterface") ASSERT_TRUE(back());
  }
  tap("发布");
  // The first two rows have events of their own, while 写字楼 uses the general one and is told apart
  // by its vid 13. 发布 carries true instead of a category, hence "member".
  EXPECT_THAT(Framework::getInstance().bean<DeskWays>("deskWays")->heard,
              ElementsAre("show_post_zfviphouse_list_view 8|10", "show_post_esfviphouse_list_view 12",
                          "show_post_viphouse_list_view 13", "enterPublicActionTypeView member"));
  EXPECT_FALSE(reported("house_deskview_xzl_click").isEmpty());
}

TEST_F(BrokersDesk, LeadsToTheOwnersListingsOnceItIsKnownThatHeMayGrabThem) {
  server["/house/getauthority"].next().fail();
  logIn(demo::BROKER);
  rest();
  server["/house/getauthority"].next().say(R"({"respCode":1})");
  // On the first return the server answers with respCode 1, which settles nothing, so the desk
  // asks again on the second return and then shows the row.
  for (const bool isKnown : {false, true}) {
    EXPECT_FALSE(shows("抢房源"));
    tap("消息");
    tap("工作台");
    isKnown ? see("抢房源") : rest();
  }
}

TEST_F(BrokersDesk, TheOwnersRowWaitsForItsCountAndForgetsItWhenOpened) {
  server["/house/gethousecount"].say(R"({"respCode":0,"houseCount":"7","time":1})");
  server["/house/gethousecount"].next().hold();
  server["/house/gethousecount"].next().fail();
  logIn(demo::BROKER);
  see("Orvane人工认证，真实业主房源");
  // The count is still held back here, so a touch on the row must not leave the desk.
  touch(get<HouseOperateGroupQFY>().toStage({300, 60}));
  rest();
  EXPECT_EQ(screen(), "MainInterface");

  server["/house/gethousecount"].release();
  rest();
  tap("消息");
  tap("工作台");
  // The row now names the houseCount of 7. Opening it uses the number up, and the general words
  // are back afterwards.
  tap("7套新上业主房源");
  EXPECT_EQ(screen(), "QFYHouseListView");
  while (screen() != "MainInterface") ASSERT_TRUE(back());
  see("Orvane人工认证，真实业主房源");
  // The time that came with the count is sent back, once, when the row has been opened.
  EXPECT_THAT(server["/house/cleanhousecount"].values("time"), ElementsAre("1"));
}

TEST_F(BrokersDesk, CountsEachVisitorOnceAndKeepsTheCountWhenTheServerFails) {
  auto& leads = server.get<localserver::Leads>();
  leads.visit(demo::LIN, demo::BROKER.uid, 0);
  logIn(demo::BROKER);
  see("小林找房 看了您的信息");
  see("1次");
  const int visits = get<HouseDeskView>().yesterdayVisit();
  // Both calls fail on the return. The next visit must still lead to 2次; had the desk fallen back
  // to zero, it would show 1次.
  for (const char* call : {"vip.get_recommend_count", "vip.get_issue_info"}) server[call].fail();
  for (const char* tab : {"消息", "工作台"}) tap(tab);
  leads.visit(demo::LIN, demo::BROKER.uid, 1);
  see("2次");
  EXPECT_EQ(get<HouseDeskView>().yesterdayVisit(), visits);
  pull();
  EXPECT_FALSE(reported("house_deskview_down_refresh").isEmpty());
}

TEST_F(BrokersDesk, CountsEachVisitAndRecommendationAsItComes) {
  auto& leads = server.get<localserver::Leads>();
  // Set before the log-in, so that the desk starts from 5 and the single recommendation below
  // makes 6.
  server.get<localserver::People>().find(demo::BROKER.uid)->counts.set_recommend_count(5);
  logIn(demo::BROKER);
  see("5位");
  // The same visitor counts again for another post: post 0 gives 1次 and post 1 gives 2次.
  for (const int post : {0, 1}) {
    leads.visit(demo::LIN, demo::BROKER.uid, post);
    see(QString("%1次").arg(post + 1));
  }
  ASSERT_TRUE(leads.recommend(demo::LIN, demo::BROKER.uid));
  see("6位");
}

TEST_F(BrokersDesk, YesterdaysFiguresStayWhenAnEarlierQuestionIsNeverAnswered) {
  logIn(demo::BROKER);
  const int visits = get<HouseDeskView>().yesterdayVisit();
  // With a zero here, the comparisons below could not tell a kept figure from a lost one.
  EXPECT_GT(visits, 0);
  // Only the question of the first return stays open; the second return asks anew while it is
  // still pending.
  server["vip.get_issue_info"].next().silent();
  for (int i = 0; i < 2; ++i) {
    tap("消息");
    tap("工作台");
  }
  wait(10);
  EXPECT_EQ(get<HouseDeskView>().yesterdayVisit(), visits);

  // The figures also stay if the connection is lost.
  server["vip.get_issue_info"].next().silent();
  tap("消息");
  tap("工作台");
  // This time the connection goes while the question is open, a different way for it to end than
  // waiting in vain.
  server.get<localserver::IMServer>().gone();
  wait(10);
  EXPECT_EQ(get<HouseDeskView>().yesterdayVisit(), visits);
}

TEST_F(BrokersDesk, ShowsWhatIsLeftWhenHeComesBackFromHisListings) {
  logIn(demo::BROKER);
  see("剩余刷新30次，剩余推送5条");
  server["/promotecount"].with("cateId", "8|10").say("4");
  tap("租房管理");
  while (screen() != "MainInterface") ASSERT_TRUE(back());
  see("剩余刷新30次，剩余推送4条");
  server["/promotecount"].with("cateId", "8|10").say("3");
  // Here no screen changes, so the event alone has to make the desk ask for its quotas again.
  Framework::getInstance().broadcast(MemberPostChange::ENDED, MemberPost{}, MemberPostChange::PUSH.string(), true);
  see("剩余刷新30次，剩余推送3条");

  // The next day brings new pushes, which the desk shows although it was open all the time.
  server["/promotecount"].with("cateId", "8|10").say("6");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  server.get<localserver::IMServer>().breakLines();  // the connection breaks while the phone sleeps
  // The clock moves a whole day, 24 times 3,600,000 ms, between going to sleep and waking, so the
  // desk finds a new date on ACTIVATE.
  Clock::instance().setManualTime(Clock::instance().now() + 24 * 3'600'000);
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  see("剩余刷新30次，剩余推送6条");
}

TEST_F(BrokersDesk, WhatNobodyHasToldIsNoZero) {
  for (const char* call : {"/refreshcount", "/promotecount", "vip.get_issue_info"}) server[call].fail();
  logIn(demo::BROKER);
  see("剩余刷新--次，剩余推送--条");
  // Only texts that are exactly "--" count here, so the quota line with its two dashes adds
  // nothing to the 2.
  EXPECT_EQ(texts().count("--"), 2) << "yesterday's figures";
}

TEST_F(BrokersDesk, CountsTheRentalListingsIntoTheirCategory) {
  server["/bidcounts"].say(R"({"data":{"bidding":1,"showing":"2","unshow":3}})");
  server["/refreshedcount"].say(R"({"data":-1})");
  logIn(demo::BROKER);
  // The test reads the data and not the screen, so there is no text whose appearance it could wait
  // for.
  settle();
  const auto rent = Framework::getInstance().bean<VipUserInfo>("vipUserInfo")->userServerPostInfo.at(0);
  // The 6 is the sum of the three bid figures, 1 + 2 + 3, although one of them comes as text. The
  // -1 is no count and becomes "--".
  EXPECT_THAT(QStringList({rent->hasRecommend, rent->hasBidding, rent->hasRefresh, rent->hasRealHouse}),
              ElementsAre("5", "6", "--", "7"));
  EXPECT_EQ(server["/bidcounts"].last().value("dcid"), "8");
}

TEST_F(BrokersDesk, NothingOfTheFormerBrokerComesLateToTheNext) {
  for (const char* call : {"/refreshcount", "/house/getauthority"}) server[call].hold();
  logIn(demo::BROKER);
  see("剩余刷新--次，剩余推送5条");
  logIn(demo::OTHER);
  // The answers to the first broker's questions arrive only now, when the second is logged in.
  for (const char* call : {"/refreshcount", "/house/getauthority"}) server[call].release();
  settle();
  EXPECT_FALSE(WorkBenchData::getInstance().remaindRefreshCount_ZF.value());
  // The pushes had arrived for the first broker, as 5, so this checks that the change of broker
  // clears what was loaded, while the line above checks that a late answer is dropped.
  EXPECT_FALSE(WorkBenchData::getInstance().remaindPushCount_ZF.value());
  EXPECT_THAT(rows(), testing::Not(testing::Contains("抢房源")));
}

}  // namespace
}  // namespace velmora
