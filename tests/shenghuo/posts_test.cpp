/*
 * Checks the merchant's list of posts: deleting, refreshing, paging, sharing and viewing. The
 * fixture logs in and opens the list, and choose() picks an operation for a post. The tests then
 * script what the site answers and compare the hint, the list and the number of calls. An answer
 * may be a refusal, may be unreadable or may come late, and the merchant must be told which
 * outcome is certain.
 */
#include "ShopStory.h"
#include "shenghuo/TimeFormatUtil.h"
#include "shenghuo/posts/ManagementInfoModel.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "test_support/StandInWebEngine.h"

namespace velmora {
namespace {

constexpr char MEMBERS_POST[] = "[家政服务]日常保洁", ORDINARY_POST[] = "[搬家]景田";

class ShopManagement : public ShopStory {
 protected:
  void SetUp() override {
    logIn(demo::SHOP);
    tap("管理");
  }
  void choose(const QString& post, const QString& operation) {
    tap(post);
    tap(operation);
  }
  void remove(const QString& post) {
    choose(post, "删除");
    EXPECT_EQ(popUp(), QStringList({"确认要删除", "取消", "确定"}));
    tap("确定");
  }
  // Counts the rows that show a price, which stand for the posts.
  qsizetype listed() { return scrollToEnd().filter(QRegularExpression("元")).size(); }
};

TEST_F(ShopManagement, ADeleteThatIsNotConfirmedByTheSiteLeavesThePost) {
  const localserver::Route deletions = server["/myapi/infodeletep/"];
  for (const auto& [written, said] :
       {std::pair{"[1]", "删除失败"}, {R"({"result":"fail","reason":"信息正在推广"})", "信息正在推广"}}) {
    // The first answer is valid JSON but not an object, so the general words appear. The second
    // gives a reason, which is shown as it is.
    deletions.next().say(written);
    remove(ORDINARY_POST);
    EXPECT_EQ(hint(), said);
    see(ORDINARY_POST);
  }
  // If the cookie has expired, the site may answer with a login page.
  deletions.next().say("<html><body>请登录</body></html>");
  // An answer that is no JSON leaves the outcome open, so the hint asks the merchant to look
  // first. It was scripted for one call, and the next delete succeeds.
  remove(ORDINARY_POST);
  EXPECT_EQ(hint(), "删除还没有收到回复，请先查看结果，再决定是否重试");
  remove(ORDINARY_POST);
  EXPECT_EQ(hint(), "删除成功");
  EXPECT_FALSE(shows(ORDINARY_POST));
  EXPECT_EQ(listed(), 67);
}

TEST_F(ShopManagement, ADeleteEndsBelowAChat) {
  server["/myapi/infodeletep/"].hold();
  remove(MEMBERS_POST);
  answerBelowAChat(server["/myapi/infodeletep/"]);
  see(ORDINARY_POST);
  EXPECT_FALSE(shows(MEMBERS_POST));
}

TEST_F(ShopManagement, OnlyAnOrdinaryPostIsRefreshed) {
  const localserver::Route refreshes = server["/external/velmorarefresh/"];
  choose(MEMBERS_POST, "刷新");
  EXPECT_EQ(hint(), "暂不支持对VIP信息的刷新");
  EXPECT_EQ(refreshes.count(), 0);
  EXPECT_FALSE(shows("查看"));
  tap(ORDINARY_POST);
  EXPECT_TRUE(shows("再刷新每条将消费2元")) << "before he taps";
  // A second tap folds the operations again, because choose() starts with a tap that has to open
  // them.
  tap(ORDINARY_POST);
  refreshes.next().say(R"({"result":"fail"})");
  for (const char* said : {"刷新失败", "刷新成功", "刷新成功", "刷新成功，已扣费2元"}) {
    choose(ORDINARY_POST, "刷新");
    EXPECT_EQ(hint(), said);
    // Three characters are enough to recognise the new time; the rest may have moved on since the
    // refresh.
    const QString now = TimeFormatUtil::formatTime(Clock::instance().now()).left(3);
    EXPECT_EQ(shows(Target(now).near(ORDINARY_POST)), QString(said) != "刷新失败");
  }
}

TEST_F(ShopManagement, ASlowRefreshIsPaidOnceAndToldWhereHeIs) {
  const localserver::Route refreshes = server["/external/velmorarefresh/"];
  refreshes.hold();
  choose(ORDINARY_POST, "刷新");
  see("刷新还没有收到回复，请先查看结果，再决定是否重试", 16);
  pull();
  // The first refresh is still unanswered, so this one must not send another call, which could
  // cost money. The count at the end is 1.
  choose(ORDINARY_POST, "刷新");
  openChat();
  refreshes.release();
  see("“景田 居民搬家 小件搬运 含拆装 起步价280元”刷新成功");
  EXPECT_EQ(refreshes.count(), 1);
}

TEST_F(ShopManagement, AShortFirstPageDoesNotEndPagingForGood) {
  QList<localserver::Post>& posts = server.get<localserver::People>().find(SHOP)->posts;
  const QList<localserver::Post> all = posts;
  // Fewer posts than before must not make the list remember that there are no more pages: after
  // the tabs are changed, all 60 have to appear.
  posts.resize(3);
  pull();
  wait(2);
  EXPECT_EQ(listed(), 3);
  posts = all.first(60);
  tap("消息");
  tap("管理");
  EXPECT_EQ(listed(), 60);
  const localserver::Call asked = server["vip.get_postlist"].last();
  EXPECT_THAT(asked.values.values("state"), testing::UnorderedElementsAre("1", "11", "12"));
  EXPECT_FALSE(shows("暂无生活服务信息"));
  EXPECT_EQ(scrollToEnd().filter("未知"), QStringList());
}

TEST_F(ShopManagement, APostIsSharedAndOnlyAWebPageIsShown) {
  choose(ORDINARY_POST, "分享");
  tap("短信");
  EXPECT_EQ(server["vip.get_short_url"].values("url"),
            QStringList(server.webAddress() + "/post/" + demo::SHOP_POSTS[0]));
  tap("取消");
  EXPECT_EQ(CustomKeyValueProxy::getInstance().select("normalPostListShareNewIcon"), "userOperate");

  choose(ORDINARY_POST, "查看");
  wait(1);
  EXPECT_EQ(StandInWebEngine::newest->loaded.last(),
            server.webAddress() + "/post/" + demo::SHOP_POSTS[0] + "?-15=1&refresh=false");
  const auto view = [this](const QString& address) {
    back();
    const auto post = std::make_shared<InfoManagerVO>();
    post->posturl = address;
    Framework::getInstance().broadcast(SHEvent::SHOW_MANAGEMENT_DETAIL_VIEW, post);
    wait(2);
  };
  view("https://site/p?id=1");
  // This address already has a query, so the parameters follow with "&"; the one above had none
  // and got "?".
  EXPECT_EQ(StandInWebEngine::newest->loaded.last(), "https://site/p?id=1&-15=1&refresh=false");
  view("file:///etc/passwd");
  see("这条信息的页面无法打开");
}

}  // namespace
}  // namespace velmora
