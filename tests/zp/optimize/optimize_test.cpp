/*
 * Plays the one-tap optimisation of the recruiter's desk and its custom screen against the local
 * server. A check asks the server for the waiting jobs kind by kind; a run then sends the ids of
 * one kind after another and lists what the server reports as done. The three numbers of letWait
 * are the jobs waiting for a refresh, for a premium place and for its extension. Tests hold,
 * silence or script single replies to catch a run halfway, and compare the requested types and ids
 * to see what was really sent.
 */
#include "../desk/DeskStory.h"
#include "contacts/ContactEvents.h"
#include "events/SessionEvents.h"
#include "localserver/posts/Posts.h"
#include "localserver/zp/Resumes.h"
#include "model/Friend.h"
#include "zp/optimize/OptimizeRows.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// In both routes type 1 is the refresh, 2 the premium place and 3 its extension. A recruiter
// without VIP status gets type 0, which is the refresh alone.
class Optimizing : public RecruitersDeskStory {
 protected:
  localserver::Route checks() { return server["hire.optimizeditems"]; }
  localserver::Route runs() { return server["hire.batchdooptimized"]; }
};

TEST_F(Optimizing, OneTapRunsTheKindsInTurnAndListsWhatTheServerDid) {
  letWait(2, 0, 1);
  openDesk();
  see("您的招聘效果可以优化！");
  EXPECT_EQ(info().optimizeContentStr(),
            "<font color='#99928d'>刷新职位   <font color='#0FB3EA'>2</font>   精品延长 "
            "<font color='#0FB3EA'>1</font></font>");
  EXPECT_THAT(texts(), testing::Contains("刷新职位   2   精品延长 1"));

  runs().next().hold();
  // Ids may come as strings or numbers. The reply names 102 but not 101, so 刷2 is listed as done
  // while 刷1 goes on waiting; the unknown 999 is passed over.
  runs().next().say(R"({"resultcode":"0","result":["102",999,301]})");
  tap("一键优化");
  waitUntil([this] { return runs().held() == 1; });
  EXPECT_THAT(texts(), testing::IsSupersetOf({"正在优化...", "优化中…", "刷新职位...", "精品延期"}));
  EXPECT_THAT(runs().values("type"), ElementsAre("1"));
  runs().release();
  see("已为您优化以下职位");
  // No job waits for a premium place, so type 2 is left out instead of being sent without ids.
  EXPECT_THAT(runs().values("type"), ElementsAre("1", "3"));
  EXPECT_THAT(runs().values("ids"), ElementsAre("101,102", "301"));
  EXPECT_THAT(texts().filter(QRegularExpression("^[刷精延]\\d")), ElementsAre("刷2", "延1"));

  const int checked = checks().count();
  tap("再次检测");
  see("职位管理");
  see("持续优化，招聘效果最多提升120%");
  wait(2);
  // After a run this button just leads back to the desk. The count proves that no new check was
  // started.
  EXPECT_EQ(checks().count(), checked);
  tap("定制优化");
  EXPECT_TRUE(shows("刷1"));
  EXPECT_FALSE(shows("刷2")) << "as not refreshed yet";
}

TEST_F(Optimizing, ARunThatIsLeftGoesOnAndShowsItsEndOnTheDeskAlone) {
  for (const bool byKey : {false, true}) {
    letWait(1, 1, 0);
    openDesk();
    runs().next().hold();
    tap("一键优化");
    // The cast gives both branches of the conditional the type void, as back() returns a value.
    byKey ? void(back()) : tap(icon("back.png"));
    see("职位管理");
    waitUntil([this] { return runs().held() == 1; });
    see("优化中…");
    const QString main = screen();
    runs().release();
    see("优化完成！");
    wait(2);
    // The result screen must not open over the desk once the run has been left. The check that
    // follows finds nothing waiting, so the second kind was also run after leaving.
    EXPECT_EQ(screen(), main);
    tap("再次检测");
    see("您的账户状态良好，请继续保持！");
  }
}

TEST_F(Optimizing, TheResultWaitsBelowAChatThatCoversTheRun) {
  letWait(1, 0, 0);
  openDesk();
  tap("一键优化");
  const auto seeker = std::make_shared<Friend>();
  seeker->uid = demo::LIN;
  Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, seeker);
  // The request goes out although the chat covers the run. The result may be seen only when the
  // chat is closed.
  waitUntil([this] { return runs().count() == 1; });
  wait(1);
  EXPECT_EQ(screen(), "ChatView");
  tap("返回");
  see("刷1");
}

TEST_F(Optimizing, AKindThatFailsDoesNotKeepTheNextFromRunning) {
  letWait(1, 1, 1);
  openDesk();
  // Type 2 gets no reply and has to time out, hence the longer limit of 12 below. Type 3 must
  // still be sent, and the next check finds just the premium place waiting.
  runs().with("type", "2").silent();
  tap("一键优化");
  see("有职位未能优化", 12);
  see("亲，再次检测试下吧！");
  EXPECT_FALSE(shows("刷1"));
  EXPECT_THAT(runs().values("type"), ElementsAre("1", "2", "3"));
  back();
  tap("再次检测");
  see("设置精品 1");
}

TEST_F(Optimizing, WhatMayBeDoneIsNotDoneAgainBeforeItIsChecked) {
  letWait(0, 0, 2);
  openDesk();
  // Without a reply nobody knows whether the jobs were extended. They are withheld from the custom
  // screen until a check shows that both still wait.
  runs().next().silent();
  tap("一键优化");
  see("有职位未能优化", 12);
  back();
  tap("定制优化");
  EXPECT_FALSE(shows("延1"));
  back();
  tap("再次检测");
  see("精品延长 2");
}

TEST_F(Optimizing, ACheckTellsWorkBeforeFailureAndFailureBeforeNothing) {
  letWait(0, 0, 0);
  openDesk();
  see("您的账户状态良好，请继续保持！");
  // A missing result, a result that is no list and a result code other than 0 each count as a
  // failed check, even though the other two kinds report that nothing waits.
  for (const char* page :
       {R"({"resultcode":0})", R"({"resultcode":0,"result":"x"})", R"({"resultcode":1,"result":[]})"}) {
    checks().with("type", "2").next().say(page);
    tap("再次检测");
    see("正在检查账户状态…");
    see("亲，网络不稳定哦。再次检测试下吧");
  }
  letWait(3, 2, 1);
  // The refresh count is unknown, but the other kinds have work. The button is offered with their
  // counts, and the failure is not mentioned.
  checks().with("type", "1").next().fail();
  tap("再次检测");
  see("一键优化");
  EXPECT_THAT(texts(), testing::Contains("设置精品 2    精品延长 1"));
}

TEST_F(Optimizing, WhoIsNoVipHasTheRefreshAlone) {
  recruiter().recruiter["isvip"] = 0;
  letWait(4, 2, 1);
  openDesk();
  EXPECT_THAT(texts(), testing::Contains("刷新职位 4"));
  tap("一键优化");
  see("刷3");
  EXPECT_THAT(checks().values("type"), ElementsAre("0"));
  EXPECT_THAT(runs().values("type"), ElementsAre("0"));
  // The result shows three jobs at first and the fourth after 查看全部. Folding and unfolding the
  // group keeps it at full length.
  EXPECT_FALSE(shows("刷4"));
  tap("查看全部");
  scrollTo("刷4");
  tap("刷新职位");
  EXPECT_FALSE(shows("刷1"));
  tap("刷新职位");
  see("刷1");
  EXPECT_FALSE(shows("查看全部"));
}

TEST_F(Optimizing, ARunInWhichNothingWasLeftToDoSaysSo) {
  letWait(1, 0, 0);
  openDesk();
  // The jobs vanish between the check and the run, so the run meets an empty list and must not
  // report a failure.
  jobs().clear();
  tap("一键优化");
  see("所有待优化项都已经优化啦");
}

TEST_F(Optimizing, ATapDuringTheFirstCheckWaitsForThatOne) {
  letWait(1, 0, 0);
  checks().next().hold();
  openDesk();
  tap("再次检测");
  see("检测中…");
  wait(1);
  checks().release();
  see("一键优化");
  wait(2);
  // One request for each type proves that the tap joined the check under way and did not start a
  // second one.
  EXPECT_THAT(checks().values("type"), ElementsAre("1", "2", "3"));
}

TEST_F(Optimizing, ARunEndsWithItsRecruiter) {
  letWait(1, 1, 0);
  openDesk();
  runs().next().hold();
  tap("一键优化");
  waitUntil([this] { return runs().held() == 1; });
  openDesk();
  runs().release();
  wait(3);
  // The reply arrives after the desk was opened anew, so the old run may not go on to type 2.
  EXPECT_EQ(runs().count(), 1);
  see("设置精品 1");

  // A run that has not sent any job yet also ends when the user changes.
  tap("一键优化");
  Framework::getInstance().broadcast(IMEvent::CHANGE_USER);
  wait(3);
  EXPECT_EQ(info().optimizeStatus, ZPStatusType::STATUS0);
}

TEST_F(Optimizing, ACustomRunTakesWhatIsTickedShownOrNot) {
  letWait(5, 1, 0);
  openDesk();
  tap("定制优化");
  see("昨日您的招聘信息被浏览100次");
  EXPECT_EQ(server.get<localserver::Posts>().yesterdayOf(recruiter()).yesterday_visit_count(), 100) << "as elsewhere";
  const auto isOfYesterday = [date =
                                  localserver::World::now().date().addDays(-1)](const localserver::FiledResume& one) {
    return one.list == localserver::FiledResume::RECEIVED && one.time.date() == date;
  };
  // The expected number is counted from the server's own data, so it holds whatever résumés the
  // server has set up.
  const auto applied = std::ranges::count_if(server.get<localserver::Resumes>().filedBy(recruiter()), isOfYesterday);
  see(QString("昨日收到应聘简历%1封").arg(applied));
  see("您最近很关心以下5个职位的应聘简历，但未刷新相应职位");
  const auto tapBelow = [this](const QString& text) {
    scrollTo(text);
    tap(text);
  };
  const auto start = [this](const char* button = "一键优化") {
    drag(a<ZPCheckboxBtn>().nth(1), {0, 0.6});
    wait(1);
    tap(button);
  };
  tap("刷新职位");
  tapBelow("精1");
  // All jobs are ticked at first. The tap on the group unticks the five refreshes and the tap on
  // 精1 the last job, which leaves nothing to run.
  start();
  EXPECT_EQ(hint(), "亲，至少需要选择一条职位哦！");

  tap("刷新职位");
  // The group is ticked again and then loses 101 and 103, so 102, 104 and 105 are sent, although
  // 查看全部 was never tapped.
  for (const char* job : {"刷1", "刷3"}) tapBelow(job);
  start();
  back();
  // The jobs of the first run are still selected, but are not optimised again.
  tapBelow("刷3");
  start("再次检测");
  see("已为您优化以下职位");
  EXPECT_THAT(runs().values("ids"), ElementsAre("102,104,105", "103"));
  back();
  see("职位管理");
}

TEST_F(Optimizing, TheCustomScreenShowsNoFiguresThatFailed) {
  letWait(4, 0, 0);
  server["hire.yesterdaydata"].fail();
  openDesk();
  tap("定制优化");
  // The labels stay without a number, and the failure brings no hint. Opening the screen again
  // asks for the figures anew.
  EXPECT_THAT(texts().filter("昨日"), ElementsAre("昨日您的招聘信息被浏览", "昨日收到应聘简历"));
  EXPECT_EQ(hint(), "");
  scrollTo("查看全部");
  tap("查看全部");
  scrollTo("刷4");
  EXPECT_THAT(reported("customization_all_refresh"),
              ElementsAre(testing::Truly([](const QString& line) { return line.contains("zpusertype=1"); })));
  stage().pressKey(KeyEvent::BACK);
  server["hire.yesterdaydata"].say(R"({"resultcode":0,"result":{"browsnums":12}})");
  tap("定制优化");
  see("昨日您的招聘信息被浏览12次");
}

}  // namespace
}  // namespace velmora
