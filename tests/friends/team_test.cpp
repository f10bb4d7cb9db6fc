#include "FriendsStory.h"
#include "events/ChatEvent.h"
#include "model/UnReadNews.h"
#include "sql/proxy/VelmoraTeamProxy.h"
#include "test_support/StandInWebEngine.h"

namespace velmora {
namespace {

class TeamPages : public FriendsStory {
 protected:
  static std::vector<VelmoraTeamRow> stored() { return VelmoraTeamProxy::getInstance().check_VelmoraTeamMsgs(); }
  static int unread() { return UnReadNews::getInstance().velmoraTeamNewsNum; }
  static QString page() { return StandInWebEngine::newest ? StandInWebEngine::newest->loaded.last() : QString(); }
  void openPastTheGuide() {
    openFeed("Velmora团队");
    tap(icon("featurehelp.png"));
  }
};

TEST_F(TeamPages, ANoticeOfTwoLoginsIsKeptOnceAndReadOnThePage) {
  restart();
  waitUntil([] { return unread() == 1; });
  tap("消息");
  // The server was asked twice, yet one row and one unread notice remain, so the repeated notice
  // must be dropped.
  EXPECT_EQ(server["statis.velmora"].count(), 2);
  ASSERT_EQ(stored().size(), 1u);
  EXPECT_EQ(unread(), 1);

  tap("Velmora团队");
  // Opening the feed leaves the state at "1" while the guide picture covers it; the tap on the
  // guide turns it to "0".
  EXPECT_EQ(stored()[0].state, "1");
  tap(icon("featurehelp.png"));
  EXPECT_EQ(stored()[0].state, "0");
  EXPECT_TRUE(page().contains(stored()[0].message));
  back();
  waitUntil([] { return unread() == 0; });

  tap("Velmora团队");
  EXPECT_FALSE(shows(icon("featurehelp.png")));
}

TEST_F(TeamPages, ANoticeThatComesMeanwhileStandsOnTop) {
  openPastTheGuide();
  tap("活动有礼");
  see(icon("invitefriend.png"));
  const QJsonObject notice{{"datetime", 4e9}, {"type", 1}, {"message", "<p>新</p>"}, {"checkdate", "4000000000"}};
  Framework::getInstance().broadcast(VelmoraTeamEvent::ADD_VELMORATEAM_MSG, notice);
  back();
  waitUntil([] { return page().contains("<body><p>新</p><br/><div"); });
  EXPECT_EQ(stored()[0].state, "0");
}

TEST_F(TeamPages, OfTheNoticesOfYearsThePageHoldsTheNewest) {
  for (int day = 1; day <= 9; ++day) {
    const QString time = QString::number(4'000'000'000 + day);
    VelmoraTeamProxy::getInstance().insert_VelmoraTeamMsgs(
        {.datetime = time, .type = "1", .message = time + QString(30'000, u'新'), .checkdate = time});
  }
  openPastTheGuide();
  waitUntil([] { return page().contains("4000000009新"); });
  EXPECT_TRUE(page().contains("4000000004新"));
  // Each 新 takes 9 characters when percent-encoded, so a notice takes about 270,000. All nine
  // would need 2.43 million; the six from day 4 to day 9 need 1.62 million and fit.
  EXPECT_LT(QUrl::toPercentEncoding(page()).size(), 2'000'000);
}

TEST_F(TeamPages, OtherTradesGetNoGuideAndNoCardsOfEstateAgents) {
  server["statis.velmora"].fail();
  logIn(demo::OTHER);
  openFeed("Velmora团队");
  see("暂无团队消息");
  tap("功能介绍");
  see(icon("feature/footprint.png"));
  EXPECT_FALSE(shows(icon("registration.png")) || shows(icon("feature/recommend.png")));
}

TEST_F(TeamPages, AHelpPageThatFailsCanBeTriedAgain) {
  openPastTheGuide();
  tap("功能介绍");
  tap(icon("feature/recommend.png"));
  see("马上设置");
  EXPECT_EQ(page(), server.webAddress() + "/help/recommend.html");
  StandInWebEngine::newest->fail();
  tap("重试");
  tap("马上设置");
  EXPECT_NE(screen(), "FeatureDetailView");
  EXPECT_FALSE(reported("click_function_introduction_recommend_use").isEmpty());
}

}  // namespace
}  // namespace velmora
