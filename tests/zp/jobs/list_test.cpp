/*
 * Works through the recruiter's list of jobs: its pages, filters, the menu of a row and the
 * screens to which that menu leads. offer() puts chosen jobs on the local server and openList()
 * shows them with the first row unfolded; the tests then tap entries and read the result from the
 * hints, the rows and the recorded requests. An action folds the row up, so its title is tapped
 * before the next one. menu() and lastQuery() turn the screen and the latest query into short
 * lists that can be compared.
 */
#include "../desk/DeskStory.h"
#include "localserver/zp/MessageStream.h"
#include "model/ShareDataVo.h"
#include "mvc/Configuration.h"
#include "runtime/BusyIndicator.h"
#include "screens/BusyCover.h"
#include "screens/share/ShareCom.h"
#include "test_support/StandInWebEngine.h"
#include "ui/lists/PullDropList.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/list/ZPJobListExtItemRenderer.h"

namespace velmora {
namespace {

using localserver::Job;
using testing::Contains;
using testing::Not;

class SharedJobs : public AbstractLogicModel {
 public:
  ShareDataVo last;

  // Keeps a copy, so that the test can read the shared data after the event is over.
  void take(const std::shared_ptr<ShareDataVo>& item) { last = *item; }
};

class JobListStory : public RecruitersDeskStory {
 protected:
  // Sets the recruiter's jobs. They are listed in this order, with the ids 1, 2 and so on.
  void offer(const QList<Job>& offered) {
    jobs() = offered;
    for (int i = 0; i < offered.size(); ++i) {
      jobs()[i].id = i + 1;
      // The dates descend with the index: the first job was refreshed two days ago, the third four
      // days ago.
      jobs()[i].refreshed = localserver::World::now().addDays(-2 - i);
    }
  }
  void openList() {
    openDesk();
    tap("职位管理");
  }
  static QDateTime nextWeek() { return localserver::World::now().addDays(7); }
  // Picks the known menu captions out of all texts on the screen. A new menu entry has to be added
  // to this list, or the comparisons will not notice it.
  QStringList menu() {
    QStringList entries = texts();
    const QStringList all{"应聘简历", "查看", "刷新", "设置精品", "下架", "关闭", "恢复", "修改", "分享"};
    entries.removeIf([&](const QString& text) { return !all.contains(text); });
    return entries;
  }
  // Looks only at requests for the first page, since those for later pages are not the start of a
  // new query. The user and the page number are left out, so a list without filters gives an empty
  // string.
  QString lastQuery() {
    QStringList pairs;
    const auto values = server["hire.getjoblist"].with("p", "1").last().values;
    for (const QString& key : values.keys())
      if (key != "uid" && key != "p") pairs += key + '=' + values.value(key);
    return pairs.join(' ');
  }
};

TEST_F(JobListStory, APageThatFailedIsAskedForAgainAndNoJobIsMissing) {
  server["hire.getjoblist"].with("p", "2").next(2).silent();
  openList();
  scrollToEnd();
  waitUntil([&] { return hint() == "网络不稳定，请稍后再试"; }, 70);
  const QStringList seen = scrollToEnd();
  // Page 2 stays unanswered twice and is therefore asked for three times before pages 3 and 4
  // follow.
  EXPECT_EQ(server["hire.getjoblist"].values("p"), QStringList({"1", "2", "2", "2", "3", "4"}));
  for (const Job& job : jobs()) EXPECT_THAT(seen, Contains(job.title));
}

TEST_F(JobListStory, TheMenuOffersWhatTheJobAllows) {
  offer({{.title = "普通职位"},
         {.title = "精品职位", .premiumUntil = nextWeek()},
         {.title = "小时工", .fullTime = false},
         {.title = "待审", .state = Job::UNDER_REVIEW},
         {.title = "旧职位", .state = Job::CLOSED},
         {.title = "被退回", .state = Job::RETURNED},
         {.title = "被拒", .state = Job::REJECTED}});
  openList();
  EXPECT_EQ(menu().join(' '), "应聘简历 查看 刷新 设置精品 关闭 修改 分享") << "the first row is open";
  // The last pair taps the same row a second time. That folds it up, so no entries are left.
  for (const auto& [title, entries] : {std::pair("精品职位", "应聘简历 查看 刷新 下架 修改 分享"),
                                       {"小时工", "应聘简历 查看 刷新 设置精品 关闭 分享"},
                                       {"审核中", "应聘简历 查看 关闭 分享"},
                                       {"已关闭", "应聘简历 查看 恢复 分享"},
                                       {"返回修改", "应聘简历 查看 修改 分享"},
                                       {"未通过审核", "应聘简历 分享"},
                                       {"未通过审核", ""}}) {
    tap(title);
    EXPECT_EQ(menu().join(' '), entries) << title;
  }
  // Seven taps unfold a row only six times, as the last one folds it. The row that was open from
  // the start is not reported.
  EXPECT_EQ(reported("zpJobOpenMenu").size(), 6);
}

TEST_F(JobListStory, WhoIsNoVipHasNothingOfPremiumJobs) {
  recruiter().recruiter["isvip"] = 0;
  offer({{.title = "普通职位"}});
  openList();
  EXPECT_FALSE(shows("职位类型"));
  EXPECT_THAT(menu(), Not(Contains("设置精品")));
  tap("刷新");
  EXPECT_EQ(hint(), "刷新成功！");
  EXPECT_EQ(server["hire.dooptimized"].values("type"), QStringList("0"));
}

TEST_F(JobListStory, AJobIsPromotedTakenDownClosedAndRecovered) {
  offer({{.title = "收银员"}});
  openList();
  tap("设置精品");
  EXPECT_EQ(hint(), "设置精品职位成功");
  see(icon("job_yan_icon.png"));
  tap("收银员");
  tap("刷新");
  EXPECT_EQ(hint(), "刷新成功！");
  // Making the job a premium one was sent as type 2, refreshing it as type 1. A recruiter who is
  // no VIP refreshes with type 0.
  EXPECT_EQ(server["hire.dooptimized"].values("type"), QStringList({"2", "1"}));
  tap("职位状态");
  see("未显示");
  // The back key closes only the open filter menu and stays in the list.
  back();
  EXPECT_FALSE(shows("未显示"));
  EXPECT_EQ(screen(), "ZPJobListView");
  const auto choose = [&](const char* entry, const char* button) {
    tap("收银员");
    tap(entry);
    tap(button);
  };
  choose("下架", "取消");
  EXPECT_EQ(server["hire.cancelpromotion"].count(), 0);
  choose("下架", "确定");
  EXPECT_EQ(hint(), "下架成功！");

  server["hire.close"].next().refuse(-2, "该职位正在推广");
  choose("关闭", "确定");
  EXPECT_EQ(hint(), "“收银员”该职位正在推广");
  choose("关闭", "确定");
  see("已关闭");
  choose("恢复", "确定");
  EXPECT_EQ(hint(), "恢复成功！");
  EXPECT_FALSE(shows("已关闭"));
}

TEST_F(JobListStory, NothingIsOrderedTwiceUnasked) {
  offer({{.title = "收银员"}});
  openList();
  const auto orders = server["hire.dooptimized"];
  // An answer that cannot be read leaves open whether the order was carried out, so the next
  // refresh has to ask first.
  orders.next().garble();
  tap("刷新");
  tap("收银员");
  tap("刷新");
  EXPECT_TRUE(alert().endsWith("的刷新没有收到回复，可能已经成功。确定仍要刷新吗？")) << alert().toStdString();
  tap("取消");
  EXPECT_EQ(orders.count(), 1);
}

TEST_F(JobListStory, OfSeveralRefreshesHeReadsWhichHadNoAnswer) {
  const char* const titles[] = {"收银员", "服务员", "厨师长"};
  offer({{.title = titles[0]}, {.title = titles[1]}, {.title = titles[2]}});
  openList();
  // Lets the first refresh pass and leaves the second without an answer, which is the one for
  // "服务员".
  server["hire.dooptimized"].after(1).next().silent();
  for (const QString title : titles) {
    // The first row is open already, and a tap would fold it up.
    if (title != titles[0]) tap(title);
    tap("刷新");
  }
  see("“服务员”刷新还没有收到回复，请先查看结果，再决定是否重试", 51);
}

TEST_F(JobListStory, WithoutAnAnswerHeGoesOnInTheList) {
  offer({{.title = "收银员"}});
  openList();
  for (const char* call : {"hire.dooptimized", "hire.close"}) server[call].silent();
  for (const QStringList& taps : {QStringList{"刷新"}, {"设置精品"}, {"关闭", "确定"}}) {
    for (const QString& caption : taps) tap(caption);
    // While the answer is missing, no cover may block the list: the row must open again for the
    // next action.
    EXPECT_FALSE(shows(a<BusyCover>())) << taps[0].toStdString();
    tap("收银员");
  }
  server["hire.getlastedinfo"].silent();
  tap("修改");
  see("网络不稳定，请稍后再试", 16);
}

TEST_F(JobListStory, AChangedJobDoesNotShowAsItWasWhileTheListIsLate) {
  offer({{.title = "收银员"}});
  openList();
  server["hire.getjoblist"].next().hold();
  tap("关闭");
  tap("确定");
  see(a<BusyIndicator>());
  // The old row would still show the job as open, so an indicator takes its place until the new
  // list arrives.
  EXPECT_FALSE(shows("收银员"));
  server["hire.getjoblist"].release();
  see("已关闭");
}

TEST_F(JobListStory, WhoChangesAJobFurtherDownStaysThere) {
  openList();
  scrollTo("冷链配送司机");
  tap("冷链配送司机");
  tap("设置精品");
  EXPECT_EQ(hint(), "设置精品职位成功");
  EXPECT_TRUE(shows(icon("job_yan_icon.png").near("冷链配送司机")));
}

TEST_F(JobListStory, WhoScrollsUpWhileHisPlaceIsStillOnItsWayReadsOnThere) {
  openList();
  scrollTo("冷链配送司机");
  tap("冷链配送司机");
  const auto next = server["hire.getjoblist"].with("p", "2");
  next.hold();
  tap("设置精品");
  // The request for page 2 has to be waiting at the server before he scrolls up. Only then does
  // its answer arrive after he has moved, and it must not pull him down again.
  waitUntil([&] { return next.held() == 1; });
  List& rows = *get<PullDropList>().list;
  rows.scrollTo(0);
  next.release();
  wait(2);
  EXPECT_EQ(rows.scrollPosition(), 0);
}

TEST_F(JobListStory, TheRowsAreThoseOfTheFiltersShown) {
  offer({{.title = "店长", .premiumUntil = nextWeek()},
         {.title = "小时工", .fullTime = false},
         {.title = "保洁", .state = Job::CLOSED}});
  openList();
  EXPECT_EQ(lastQuery(), "");
  // At first, the menu shows the kind of job that the recruiter mostly offers, but the list contains all kinds.
  see("全职");
  server["hire.getjoblist"].next().hold();
  tap("职位类型");
  tap("普通");
  tap("职位状态");
  tap("未显示");
  // The answer to the first choice arrives when the filters have changed further. The rows must
  // match the filters shown last, not the answer that came late.
  server["hire.getjoblist"].release();
  see("保洁");
  EXPECT_FALSE(shows("小时工"));
  EXPECT_EQ(lastQuery(), "jobclass=1 jobstate=0");

  tap("普通");
  tap("不限");
  see("职位类型");
  tap(Target("全职").nth(0));
  tap("兼职");
  // Choosing "不限" sends jobclass -1, whereas a filter that was never touched is missing from the
  // query.
  EXPECT_EQ(lastQuery(), "jobclass=-1 jobstate=0 jobtype=0");
  see("没有满足条件的职位，换个条件试下吧！");

  // This event loads the list from the start and clears the filters, so the query is empty again.
  Framework::getInstance().broadcast(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA);
  see("店长");
  see("职位状态");
  EXPECT_EQ(lastQuery(), "");
}

TEST_F(JobListStory, AListThatCannotBeReadSaysSoAtOnce) {
  server["hire.getjoblist"].next().say(R"({"resultcode": 0, "result": "维护中"})");
  server["hire.jobselecttype"].next().refuse();
  openList();
  EXPECT_FALSE(shows("职位状态"));
  EXPECT_TRUE(shows("网络不稳定，请稍后再试"));
  // Jobs are shown although the result code is not 0, because the result is a list. The 100 unread
  // résumés appear as 99.
  server["hire.getjoblist"].next().say(
      R"({"resultcode": 7, "result": [{"jobid": 5, "jobtitle": "保安", "jobstate": 1, "unreadnum": 100}]})");
  tap("重试");
  see("保安");
  see("99");
  EXPECT_FALSE(shows("职位状态"));
}

TEST_F(JobListStory, LeadsToTheResumesAndThePageOfAJob) {
  jobs().resize(1);
  const QString id = QString::number(jobs()[0].id);
  openList();
  const auto badge = a<widgets::MessageDigital>();
  ASSERT_TRUE(shows(badge));
  tap("应聘简历");
  EXPECT_EQ(server["hire.resumelist"].last().value("pid"), id);
  back();
  EXPECT_FALSE(shows(badge));
  pull();
  EXPECT_FALSE(shows(badge)) << "the server knows it too";

  tap(jobs()[0].title);
  tap("查看");
  EXPECT_THAT(StandInWebEngine::newest->loaded.last().toStdString(),
              testing::HasSubstr("&id=" + id.toStdString() + "&velmoraT="));
  const QString firstTry = StandInWebEngine::newest->loaded.last();
  StandInWebEngine::newest->load(firstTry);
  StandInWebEngine::newest->fail();
  tap("重试");
  // Trying again must load a different address from the one that failed.
  EXPECT_NE(StandInWebEngine::newest->loaded.last(), firstTry);
  back();
  // This job's address points to a local file. The page must report a failure instead of showing
  // it.
  server["hire.getjoblist"].next().say(
      R"({"resultcode": 0, "result": [{"jobtitle": "保安", "jobstate": 1, "joburl": "file:///etc/passwd"}]})");
  pull();
  tap("保安");
  tap("查看");
  see("页面加载失败");
}

TEST_F(JobListStory, AnEditedJobShowsAsItWasSaved) {
  openList();
  server["hire.getlastedinfo"].next().refuse(-2, "该职位暂时不能修改");
  tap("修改");
  EXPECT_EQ(hint(), "该职位暂时不能修改");
  tap(Target("浏览").nth(0));
  tap("修改");
  type("职位名称：", "前台接待");
  tap("保存修改");
  waitUntil([&] { return screen() == "ZPJobListView"; });
  see("前台接待");
}

TEST_F(JobListStory, WhoEditsOneJobAfterTheOtherKeepsHisFilterAndOpensNoOther) {
  offer({{.title = "店长"}, {.title = "收银员"}, {.title = "保洁", .state = Job::CLOSED}});
  openList();
  tap("职位状态");
  tap("显示中");
  tap("收银员");
  tap("修改");
  type("职位名称：", "前台接待");
  tap("保存修改");
  waitUntil([&] { return screen() == "ZPJobListView"; });
  see("前台接待");
  EXPECT_EQ(lastQuery(), "jobstate=1");
  // No row may be unfolded after the return, not even the first, which is open when the list is
  // entered from the desk.
  EXPECT_EQ(menu(), QStringList());
}

TEST_F(JobListStory, TheFirstShareTakesItsDotForGood) {
  offer({{.title = "收银员", .salary = "4800-5800"}, {.title = "店长"}});
  Configuration ears;
  // Registers the listener before the tap on "短信", since the event carries the shared data only at
  // that moment.
  ears.bean<SharedJobs>("sharedJobs").on(IMEvent::SHARE_TO_APP, &SharedJobs::take);
  ears.init();
  openList();
  ASSERT_TRUE(shows(a<JobMenuDot>()));
  tap("分享");
  tap("短信");
  const ShareDataVo shared = Framework::getInstance().bean<SharedJobs>("sharedJobs")->last;
  EXPECT_EQ(shared.dis, "收银员/4800-5800元/浦江餐饮管理有限公司");
  EXPECT_TRUE(shared.disLink.endsWith("&id=1"));
  tap("取消");
  tap("店长");
  EXPECT_FALSE(shows(a<JobMenuDot>()));

  // The dot must stay away after a restart too, so the app has to remember the first share beyond
  // its running time.
  restart();
  tap("管理");
  tap("职位管理");
  see("分享");
  EXPECT_FALSE(shows(a<JobMenuDot>()));
}

}  // namespace
}  // namespace velmora
