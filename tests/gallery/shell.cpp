/*
 * Pictures of the app's frame: launch, guide, login, terms and the desk in the main screen. Most
 * pages build a view, fill it with sample data and show it through push(). The desk pages go
 * through desk(), which first resets the data shared by all of them, so a page must set its own
 * values after that call.
 */
#include "Gallery.h"
#include "desk/BrokerRegistrationManager.h"
#include "model/UnReadNews.h"
#include "model/WorkBenchData.h"
#include "mvc/Configuration.h"
#include "shell/guide/GuideView.h"
#include "shell/guide/RestoreView.h"
#include "shell/launch/IMLaunch.h"
#include "shell/login/AutoLoginView.h"
#include "shell/login/LoginView.h"
#include "shell/main/MainInterface.h"
#include "shell/main/MainTabs.h"
#include "shell/terms/TiaoKuanWindow.h"
#include "shell/workbench/BaseDeskView.h"
#include "sql/proxy/UserinfoProxy.h"

using namespace velmora;

namespace {

// Pushes without a motion and moves the clock on by 200, so the view has had time to settle before
// a page taps it or changes it. Returning the same pointer type lets the page go on with the view.
template <class Screen>
std::shared_ptr<Screen> push(const std::shared_ptr<Screen>& screen) {
  ViewNavigator::instance().pushView(screen, MotionType::NONE);
  Clock::instance().advance(200);
  return screen;
}

const GalleryPage launch("launch", [](Stage& stage) { stage.add<IMLaunch>(); });

const GalleryPage restoring("restore", [](Stage&) { push(std::make_shared<RestoreView>()); });

const GalleryPage guide("guide", [](Stage&) { push(std::make_shared<GuideView>()); });
const GalleryPage guideEnd("guide-end", [](Stage& stage) {
  push(std::make_shared<GuideView>());
  // The guide starts at its first page, so one tap fewer than PAGES leads to the last: with four
  // pages, three taps. The clock moves on after each tap to let the page turn before the next one.
  for (int page = 1; page < GuideView::PAGES; ++page) {
    stage.tap({stage.width() / 2, stage.height() / 2});
    Clock::instance().advance(700);
  }
});

std::shared_ptr<LoginView> form(bool filled) {
  const auto view = std::make_shared<LoginView>();
  // The trades are set before chooseTrade() picks one of them.
  view->setOptionData(UserinfoProxy::getInstance().getIndustryData());
  if (filled) {
    view->accountInput->setText("fangchan");
    view->passwordInput->setText("velmora123");
    view->chooseTrade(BaseIdentityChooseType::HOUSE);
  }
  return push(view);
}
const GalleryPage autoLogin("login-automatic", [](Stage&) { push(std::make_shared<AutoLoginView>()); });
const GalleryPage login("login", [](Stage&) { form(false); });
const GalleryPage narrowLogin("login-narrow", [](Stage& stage) {
  // The size is set before the form is built, so the form is laid out in the narrow window from
  // the start.
  stage.setSize(532, 680);
  form(true);
});
const GalleryPage loggingIn("login-running", [](Stage&) { form(true)->setLoggingIn(true); });
const GalleryPage trades("login-trades", [](Stage& stage) {
  const auto view = form(true);
  // The tap needs stage coordinates, so a point just inside the chooser is converted. This works
  // only after form() has pushed the view and given it a place.
  stage.tap(view->chooseIndustry->toStage({20, 20}));
});

const GalleryPage terms("terms", [](Stage&) { push(std::make_shared<TiaoKuanWindow>()); });

// Opens the main screen with a controller that never answers.
std::shared_ptr<MainInterface> mainScreen(TabSet set) {
  silentController(MainInterface::CONTROLLER);
  // The class is registered by name before the tabs get their XML, so that the desk can be created
  // from its name.
  ViewClass::registerName("BaseDeskView", ViewClass::of<BaseDeskView>());
  const auto view = std::make_shared<MainInterface>();
  view->tabs->setViewXML(tabXmlOf(tabsOf(set)));
  push(view);
  view->tabs->setIndex(0);
  return view;
}

// Builds the main screen and returns its desk with the given trade and name. The set of tabs must
// contain a "deskView" that is a BaseDeskView, or the cast gives null and the next calls on it
// fail.
std::shared_ptr<BaseDeskView> desk(TabSet set, int trade, const QString& name) {
  WorkBenchData& data = WorkBenchData::getInstance();
  data.initData();
  UnReadNews& news = UnReadNews::getInstance();
  // These counts live in a singleton that outlasts the page. Without the reset, "desk-offline"
  // would still have the 150, 1024 and 120 that the car desk sets.
  for (QProperty<int>* count : {&news.baseDeskPrintNum, &news.baseDeskRecommendNum, &news.msgNewsNum}) *count = 0;
  const auto screen = mainScreen(set);
  const auto view = std::dynamic_pointer_cast<BaseDeskView>(screen->tabs->getViewWithName("deskView"));
  const auto user = std::make_shared<UserInfo>();
  user->industryId = trade;
  view->setUserInfo(user);
  view->setUserName(name);
  return view;
}

const GalleryPage houseDesk("desk-house", [](Stage&) {
  const auto view = desk(TabSet::GENERAL, BaseIdentityChooseType::HOUSE, "陈丽华");
  view->setIsOnline(true);
  view->setPostCount("12");
  view->setYesterday(3, 286);
  // Filled in only now, because desk() has just called initData() on the same object.
  WorkBenchData& data = WorkBenchData::getInstance();
  data.fangKeName = "李女士";
  data.isHaveNewFangKe = true;
  data.businessArea = "朝阳 - 国贸";
  data.price = "5000元";
  data.chatName = "王先生";
  UnReadNews& news = UnReadNews::getInstance();
  news.baseDeskPrintNum = 17;
  news.baseDeskRecommendNum = 6;
  news.msgNewsNum = 2;
  BrokerRegistrationManager::getInstance().updateStateData(12, 48);
});
// Long names and large counts, up to five digits, show how the desk copes when its texts need much
// more room than on the house desk.
const GalleryPage carDesk("desk-car", [](Stage&) {
  const auto view = desk(TabSet::CAR, BaseIdentityChooseType::CAR, "天河诚信二手车行（天河北路总店）旗舰展厅");
  view->setIsOnline(true);
  view->setPostCount("1280");
  view->setYesterday(128, 12860);
  WorkBenchData& data = WorkBenchData::getInstance();
  data.fangKeName = "欧阳建国（天河区）";
  data.businessArea = "天河 - 天河北路龙口西";
  data.price = "8万-12万元";
  data.chatName = "尉迟晓明老师的朋友";
  UnReadNews& news = UnReadNews::getInstance();
  news.baseDeskPrintNum = 150;
  news.baseDeskRecommendNum = 1024;
  news.msgNewsNum = 120;
});
const GalleryPage offlineDesk("desk-offline", [](Stage&) {
  desk(TabSet::GENERAL, BaseIdentityChooseType::OTHER, "小周")->setIsOnline(false);
});
const GalleryPage tools("desk-tools", [](Stage& stage) {
  const auto view = desk(TabSet::GENERAL, BaseIdentityChooseType::OTHER, "小周");
  view->setIsOnline(true);
  // Gives the desk time to lay out its buttons, since the next line works out where the second one
  // (index 1) is on the stage.
  Clock::instance().advance(100);
  stage.tap(view->optionGroup->childAt(1)->toStage({50, 50}));
});

}  // namespace
