#include "../ui/UiTest.h"
#include "contacts/ContactEvents.h"
#include "events/MainScreenEvents.h"
#include "model/UnReadNews.h"
#include "shell/sidemenu/MainVerticalTabController.h"
#include "shell/sidemenu/MainVerticalTabListRenderer.h"
#include "utils/ReportLog.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

struct MainScreen : AbstractController {
  void setTab(const QString& name, std::optional<int>, std::optional<bool>) { tabs.push_back(name.toStdString()); }
  std::vector<std::string> tabs;
};

class SideMenuTest : public UiTest {
 protected:
  SideMenuTest() {
    // Starts from an empty framework, so that beans and listeners of an earlier test cannot answer
    // the broadcasts of this one.
    Configuration::resetForTest();
    Framework::getInstance().resetForTest();
    document.bean<UserInfo>("userInfo");
    document.bean<MainVerticalTabModel>("mainVerticalTabModel").with(&MainVerticalTabModel::userInfo, "userInfo");
    document.bean<MainVerticalTabController>("mainVerticalTabController")
        .with(&MainVerticalTabController::model, "mainVerticalTabModel")
        .on(IMEvent::USER_STATUS_CHANGE, &MainVerticalTabController::statusImgJudge)
        .on(IMEvent::SHOW_MAININTERFACE, &MainVerticalTabController::showUserName);
    document.bean<MainScreen>("mainScreen").on(IMEvent::SET_MAININTERFACE_TAB_INDEX, &MainScreen::setTab);
    document.init();
    menu = MainVerticalTab::create();
    for (int i = 0; i < 2; ++i) {
      navigator->pushView(i ? std::make_shared<Other>() : std::make_shared<View>());
      seconds(1);
    }
  }
  ~SideMenuTest() override {
    // The counts belong to a singleton that outlives the fixture and would show up as a badge in
    // the next test.
    for (auto* count : {&news.msgNewsNum, &news.footPrintNewsNum}) *count = 0;
    Framework::getInstance().resetForTest();
    ReportLog::resetForTest();
  }
  struct Other : View {};

  int badge() const { return menu->menuListData->at(1)->msgNum; }
  // Whether the badge is shown, by the colour of the disc behind its number.
  bool badgeShown() {
    // Lets the menu draw the changed count before the picture is taken.
    frames(2);
    // Rows are 108 high and begin at y = 108, so the second one, which has the badge, spans 216 to
    // 324. The pixel lies at its middle, 270, and at x = 300.
    return QColor(stage->picture().pixel(380 - 80, 108 + 108 + 54)) !=
           QColor(MainVerticalTabListRenderer::NORMAL_COLOR);
  }

  Configuration document;
  UnReadNews& news = UnReadNews::getInstance();
  std::shared_ptr<MainVerticalTab> menu;
};

}  // namespace

TEST_F(SideMenuTest, TheBadgeIsTheSumOfWhatIsUnread) {
  navigator->autoSlideToAnchorOrLeft();
  seconds(1);
  EXPECT_FALSE(badgeShown());
  news.msgNewsNum = 3;
  news.footPrintNewsNum = 2;
  EXPECT_EQ(badge(), 5);
  EXPECT_TRUE(badgeShown());
  news.footPrintNewsNum = -1;  // as if the merchant had read more visits than were counted as unread
  // A negative count is taken as 0: the sum is 3 + 0, not 3 - 1.
  EXPECT_EQ(badge(), 3);
  news.msgNewsNum = 0;
  // The other count is still -1 here, and the sum may not fall below 0.
  EXPECT_EQ(badge(), 0);
  EXPECT_FALSE(badgeShown());
}

TEST_F(SideMenuTest, TellsWhoIsLoggedInAndWhetherOnline) {
  const auto user = Framework::getInstance().bean<UserInfo>("userInfo");
  user->account = "wangjingli";
  Framework::getInstance().broadcast(IMEvent::SHOW_MAININTERFACE);
  // Without a nickname the account name is shown; once there is one, it takes precedence.
  EXPECT_EQ(menu->showName, "wangjingli");
  user->nickName = "王经理";
  Framework::getInstance().broadcast(IMEvent::SHOW_MAININTERFACE);
  EXPECT_EQ(menu->showName, "王经理");
  for (const auto& [status, online] : {std::pair(1, true), {5, false}, {4, true}, {2, false}}) {
    Framework::getInstance().broadcast(IMEvent::USER_STATUS_CHANGE, status);
    EXPECT_EQ(menu->isOnline, online) << status;
  }
}

TEST_F(SideMenuTest, AnEntryLeadsToItsTabOnTheMainScreen) {
  // Entry 0 comes twice in a row, since choosing the same tab again must still be passed on. Each
  // tap lands 50 below the top of its row: entry 3 at y = 108 + 324 + 50 = 482.
  for (const int entry : {3, 0, 0}) {
    navigator->autoSlideToAnchorOrLeft();
    seconds(1);
    // The tap would miss if the menu had not slid in, so the test stops here instead of failing
    // later for an unclear reason.
    ASSERT_TRUE(navigator->anchored());
    stage->tap({100, 108 + 108.0 * entry + 50});
    seconds(1);
    EXPECT_FALSE(navigator->anchored());
  }
  const auto screen = Framework::getInstance().bean<MainScreen>("mainScreen");
  EXPECT_THAT(screen->tabs, ElementsAre("systemSettingTab", "", ""));
}
