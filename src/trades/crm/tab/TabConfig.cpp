/*
 * Answers the event that opens the customer tab. The controller reuses the view that the main
 * screen's tabs or the view navigator already hold, creates one only if neither has it, and then
 * updates its titles and the requested page.
 */
#include "crm/CRMConfig.h"
#include "crm/Reports.h"
#include "crm/tab/MyClientView.h"
#include "events/MainScreenEvents.h"
#include "runtime/DLogger.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/ViewClass.h"
#include "ui/tabs/TarvikTabNavigator.h"

namespace velmora {
namespace {

class MyClientController : public CRMController {
 public:
  void showMyClientTab(int subTab) {
    DLogger::log(QString("显示我的客户TAB : %1").arg(subTab));
    auto screen = existing();
    if (!screen) screen = std::make_shared<MyClientView>();
    // A view that has a parent and is not the navigator's, such as one in the main tabs, stays
    // where it is. A new view or the navigator's own is put on show.
    if (!screen->parent() || screen == ViewNavigator::instance().getViewByClass<MyClientView>()) show(screen);
    screen->showTitles();
    screen->setUp(subTab);
    ReportLog::report(ReportLogData::USE_CLIENTVIEW);
  }

 private:
  static std::shared_ptr<MyClientView> existing() {
    const auto tabs = TarvikTabNavigatorInstance::getInstance("mainInterface");
    const auto tab = std::dynamic_pointer_cast<MyClientView>(tabs ? tabs->getViewWithName("clientView") : nullptr);
    return tab ? tab : ViewNavigator::instance().getViewByClass<MyClientView>();
  }
};

}  // namespace

void CRMConfig::declareTab() {
  ViewClass::registerName("MyClientView", ViewClass::of<MyClientView>(Screen::TAB));
  controller<MyClientController>(MyClientView::CONTROLLER)
      .on(IMEvent::SHOW_MY_CLIENT_TAB, &MyClientController::showMyClientTab);
}

}  // namespace velmora
