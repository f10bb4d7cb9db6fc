/*
 * Connects the side menu to the rest of the app. The controller copies six unread counters into
 * the menu and passes on status and name; it holds the menu weakly, so these calls do nothing once
 * the menu is gone. The model answers the menu's two requests: it returns the user, and turns a
 * tapped index into a broadcast of the tab's name and a usage report.
 */
#include "shell/sidemenu/MainVerticalTabController.h"

#include "events/MainScreenEvents.h"
#include "events/Reports.h"
#include "model/UnReadNews.h"
#include "shell/ShellEvents.h"
#include "ui/component/ViewNavigator.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// For each entry of the menu: the tab that it opens (an empty name means the first tab), and the usage report.
constexpr struct {
  // The index of the menu's row selects the line here, so both tables must keep the same order:
  // index 2 opens "myClientTab".
  const char *tab, *report;
} TABS[] = {{"", ReportLogData::MAINVERTICALTAB_WORKBENCH_CLICK},
            {"contactBoostTab", ReportLogData::MAINVERTICALTAB_MESSAGE_CLICK},
            {"myClientTab", ReportLogData::MAINVERTICALTAB_CLIENT_CLICK},
            {"systemSettingTab", ReportLogData::MAINVERTICALTAB_SYSTEMSETTING_CLICK}};

}  // namespace

// Binds to the menu that exists now. If MainVerticalTab::create() runs later, the new menu gets
// nothing from this controller.
MainVerticalTabController::MainVerticalTabController() : menu_(MainVerticalTab::getInstance()) {
  view = menu_;
  const auto follow = [this](QProperty<int>& counter, void (MainVerticalTab::*set)(int)) {
    const auto tell = [this, &counter, set] {
      if (const auto menu = menu_.lock()) (*menu.*set)(counter);
    };
    // Shows the current value, since the notifier reports only later changes. The notifier must be
    // kept: when it is destroyed, the updates end.
    tell();
    counters_.push_back(counter.addNotifier(tell));
  };
  UnReadNews& news = UnReadNews::getInstance();
  follow(news.msgNewsNum, &MainVerticalTab::setMessageNum);
  follow(news.systemNewsNum, &MainVerticalTab::setSystemNewsNum);
  follow(news.footPrintNewsNum, &MainVerticalTab::setFootNum);
  follow(news.recommendNewsNum, &MainVerticalTab::setRecommendNum);
  follow(news.userRecommendNewsNum, &MainVerticalTab::setUserRecommendNum);
  follow(news.velmoraTeamNewsNum, &MainVerticalTab::setVelmoraTeamNum);
}

void MainVerticalTabController::statusImgJudge(int status) {
  if (const auto menu = menu_.lock()) menu->statusImgJudge(status);
}

void MainVerticalTabController::showUserName() {
  const auto menu = menu_.lock();
  if (!menu) return;
  menu->setShowName();
  // The login that opens the main screen does not broadcast the status, so show it here.
  if (menu->userInfo) menu->statusImgJudge(menu->userInfo->status);
}

void MainVerticalTabModel::onCreated() {
  serve(IMEvent::GET_MAINTAB_USERNAME, [this] { return userInfo; });
  serve(IMEvent::GET_MAINTAB_MENUINDEX, &MainVerticalTabModel::openTab);
}

void MainVerticalTabModel::openTab(quint32 index) {
  // An index beyond the table, such as 4, opens the first tab.
  const auto& tab = TABS[index < std::size(TABS) ? index : 0];
  ViewNavigator::instance().autoSlideToAnchorOrLeft(false);
  broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString(tab.tab), 0, true);
  ReportLog::report(tab.report);
}

}  // namespace velmora
