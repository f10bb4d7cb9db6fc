/*
 * Walks through the recruiter's desk and checks which screens it leads to, what it reports and
 * when its flags show. A listener registered beside the app's own handlers notes the names of the
 * events that open other screens, so a test can still tell where a tap led after going back.
 * Reading these notes empties them, so each check covers only what has happened since the last
 * one. Answers that are held back, and a web engine that stays silent, produce the late and dead
 * cases.
 */
#include "DeskStory.h"
#include "mvc/Configuration.h"
#include "platform/desktop/DeviceFiles.h"
#include "test_support/StandInWebEngine.h"
#include "ui/tabs/TarvikTabItem.h"
#include "zp/ZPEvents.h"
#include "zp/desk/ZPManagerView.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// Records the events by which the recruiter's desk opens other screens.
class RecruitersWays : public AbstractLogicModel {
 public:
  QStringList heard;

  void broadcastHandle(const QString& type, const Args&) override { heard.append(type); }
};

class RecruitersDesk : public RecruitersDeskStory {
 protected:
  void SetUp() override {
    Configuration ears;
    ears.bean<RecruitersWays>("recruitersWays")
        .on(ZPEvent::SHOW_JOB_LIST_VIEW)
        .on(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT)
        .on(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT)
        .on(ZPEvent::SHOW_BATCH_SHOP_VIEW_EVENT)
        .on(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT);
    ears.init();
  }
  // Takes the names out of the listener, so a second call returns only newer events. The test of
  // the guide relies on this between its logins.
  QStringList heard() {
    return std::exchange(Framework::getInstance().bean<RecruitersWays>("recruitersWays")->heard, {});
  }
  bool tabHasFlag() { return get<TarvikTabItem>(a<TarvikTabItem>().nth(1)).showFlag(); }
  bool deskHasFlag() { return get<ZPManagerView>("职位管理").flag->visible(); }
};

TEST_F(RecruitersDesk, LeadsToJobsAndResumesAndReportsIt) {
  // The position must be in place before the desk opens, since the report of the city is expected
  // from that visit.
  QFile place(DeviceFiles::path("location.json"));
  QDir().mkpath(QFileInfo(place).path());
  ASSERT_TRUE(place.open(QIODevice::WriteOnly));
  place.write(R"({"latitude":31.2304,"longitude":121.4737,"address":"上海市黄浦区人民大道200号"})");
  place.close();
  openDesk();
  const QString main = screen();
  // 发布 and 发布其他职位 together raise one publish event, so five taps give four names. A way that stays
  // on the main screen needs no step back.
  for (const char* way : {"职位管理", "简历管理", "简历搜索", "发布", "发布其他职位"}) {
    tap(way);
    while (screen() != main) ASSERT_TRUE(back());
  }
  EXPECT_THAT(heard(), ElementsAre("showJobListView", "show_jobseeker_view_event", "show_resume_search_view_event",
                                   "show_publish_view"));
  EXPECT_EQ(reported("zp_jobmanager_btn_click").filter("zpusertype=1").size(), 1);
  EXPECT_EQ(reported("zp_resumemanager_btn_click_1").size(), 1);
  EXPECT_EQ(reported("zpclick_searchview_1").size(), 1);
  EXPECT_EQ(reported("zp_gps_city").filter("cityName=").size(), 1);
}

TEST_F(RecruitersDesk, OnlyWorkThatIsFoundBeforeItWasSeenRaisesTheFlags) {
  logIn(demo::RECRUITER);
  // The flags are cleared one at a time: opening the desk clears that of the tab, and opening 定制优化
  // clears that of the desk.
  EXPECT_TRUE(tabHasFlag());
  tap("管理");
  EXPECT_FALSE(tabHasFlag());
  EXPECT_TRUE(deskHasFlag());
  tap("定制优化");
  back();
  EXPECT_FALSE(deskHasFlag());

  // Now the work is found only after the desk is already open, so neither flag may be raised.
  server["hire.optimizeditems"].next().hold();
  openDesk();
  server["hire.optimizeditems"].release();
  see("一键优化");
  EXPECT_FALSE(tabHasFlag());
  EXPECT_FALSE(deskHasFlag());
}

TEST_F(RecruitersDesk, TheGuideIsForANewRecruiterUntilHeHasSeenIt) {
  const auto opensGuide = [this](int hasPost, int hasCompany) {
    recruiter().recruiter["hasPost"] = hasPost;
    recruiter().recruiter["createqy"] = hasCompany;
    // The guide may come before the main screen, so the login is only started here and either of
    // the two ends the wait.
    startLogin(demo::RECRUITER);
    waitUntil([this] { return screen() == "MainInterface" || shows("跳过"); });
    wait(2);
    if (shows("跳过")) tap("跳过");
    return heard().contains("show_bath_shop_viw_event");
  };
  EXPECT_FALSE(opensGuide(1, 0));
  EXPECT_FALSE(opensGuide(0, 1));
  EXPECT_TRUE(opensGuide(0, 0));
  EXPECT_FALSE(opensGuide(0, 0));
}

TEST_F(RecruitersDesk, ThePageOfTheFreeResumesLeadsToTheSearchOnceItHasCome) {
  logIn(demo::RECRUITER);
  const auto open = [](const char* address) {
    Framework::getInstance().broadcast(ZPEvent::SHOW_RECEIVE_RESUME_VIEW, QString(address));
  };
  open("file:///etc/passwd");
  see("页面加载失败");
  EXPECT_FALSE(shows("立即搜索简历"));
  back();

  StandInWebEngine::installSilent();
  open("http://127.0.0.1/free");
  // The silent page is given up between 55 and 62 seconds after it was opened; before that,
  // neither button may appear.
  wait(55);
  EXPECT_FALSE(shows("重试"));
  EXPECT_FALSE(shows("立即搜索简历"));
  see("重试", 7);
  StandInWebEngine::install();
  tap("重试");
  tap("立即搜索简历");
  tap("返回");
  EXPECT_EQ(screen(), "MainInterface");
  EXPECT_THAT(heard(), ElementsAre("show_resume_search_view_event"));
  EXPECT_EQ(reported("zp_search_resume_now").size(), 1);
}

TEST_F(RecruitersDesk, WhoRecruitsNobodyCanLogInAsARecruiterAndHasTheGeneralDesk) {
  logIn(demo::OTHER.as(demo::RECRUITER.trade));
  see("工作台");
  see("客户");

  tap("设置");
  tap("身份选择");
  tap(demo::OTHER.trade);
  tap("确定");
  see("工作台");
  tap("设置");
  tap("身份选择");
  tap(demo::RECRUITER.trade);
  tap("确定");
  see("工作台");
  // One call for each time he becomes a recruiter: at the login and when he switches back.
  EXPECT_EQ(server["hire.getuserinfo2"].count(), 2);
}

}  // namespace
}  // namespace velmora
