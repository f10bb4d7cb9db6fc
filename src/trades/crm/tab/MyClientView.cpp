/*
 * Shows two pages of people under a bar of two sub-tabs and keeps one of them visible. The first
 * page is the address book on iOS and the call log elsewhere; the second holds the customer cards.
 * A change of sub-tab switches the visible page, reports its use and lets it refresh its data. The
 * same report and refresh follow when the card screen closes.
 */
#include "crm/tab/MyClientView.h"

#include "crm/Reports.h"
#include "crm/tab/CRMCustomerListView.h"
#include "crm/tab/CRMPhonePages.h"
#include "model/ZPUserInfo.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"

namespace velmora {
namespace {

constexpr double SUB_TAB_BAR_HEIGHT = 80, SUB_TAB_WIDTH = 240, SUB_TAB_HEIGHT = 62;
constexpr QRgb SUB_TAB_BAR_GROUND = 0xFFAF24;

}  // namespace

MyClientView::MyClientView(Place place) : Screen({}, place) {
  setControllerId(CONTROLLER);

  const auto clientViews = body->add<Group>();
  clientViews->fillBetween(SUB_TAB_BAR_HEIGHT, 0);
  if (PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS)
    subTabs_.push_back({clientViews->add<CRMContactView>(), ReportLogData::USE_CRM_CONTACT_VIEW});
  else
    subTabs_.push_back({clientViews->add<CRMCallHistoryView>(), ReportLogData::USE_CRM_CALLHISTORY_VIEW});
  // The order of `subTabs_` has to match the buttons in the bar, because the selected index picks
  // the page.
  subTabs_.push_back({clientViews->add<CRMCustomerListView>(), ReportLogData::USE_CRM_CUSTOMER_VIEW});

  addTabBar();
  showTitles();
  // The listener is added after the first selection, so the first page has to be made visible
  // here. This neither reports its use nor loads its data; setUp() does both.
  showChosenPage();
  clientTab_->addEventListener(EventObject::CHANGE, [this](EventObject&) {
    showChosenPage();
    setUp(clientTab_->selectedIndex());
  });
  hear(CRMCustomerEvents::CLOSE_CRM_CUSTOMERCARD_VIEW, [this] { setUp(clientTab_->selectedIndex()); });
}

void MyClientView::addTabBar() {
  const auto bar = body->add<Group>();
  bar->fillWidth(SUB_TAB_BAR_HEIGHT);
  bar->setBackgroundColor(SUB_TAB_BAR_GROUND);
  clientTab_ = bar->add<RadioButtonGroup>();
  clientTab_->centerInParent();
  // A RadioButtonGroup handles the taps on its buttons itself, and receives them only if it has a background. So give
  // it an invisible one.
  clientTab_->setBackgroundAlpha(0);
  for (const auto& button : {std::make_shared<CRMMsgNumRbtn>(CRMMsgNumRbtn::FIRST, "通讯录"), customerCardRbtn_}) {
    // Counts the buttons already added: the first is placed at 0, the second at 1 * 240 = 240.
    button->setLeft(clientTab_->numChildren() * SUB_TAB_WIDTH);
    button->setSize(SUB_TAB_WIDTH, SUB_TAB_HEIGHT);
    clientTab_->addElement(button);
  }
  clientTab_->setSelectedIndex(CRMClientTabType::CONTACT);
}

void MyClientView::showTitles() {
  const bool isRecruiter = Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->userType != ZPUserType::NotZPUser;
  headerBar->setTitle(isRecruiter ? "求职者管理" : "客户管理");
  customerCardRbtn_->setText(isRecruiter ? "名片" : "客户名片");
}

void MyClientView::showChosenPage() {
  // The index is not checked here, so a button must be selected before the call; addTabBar() sees
  // to that.
  const SubTab& chosen = subTabs_[size_t(clientTab_->selectedIndex())];
  for (const SubTab& subTab : subTabs_) subTab.page->setVisible(&subTab == &chosen);
}

void MyClientView::setUp(int subTab) {
  // Ignores any index without a page, such as -1 for no selection.
  if (subTab != CRMClientTabType::CONTACT && subTab != CRMClientTabType::CUSTOMER) return;
  const auto& [page, report] = subTabs_[size_t(subTab)];
  ReportLog::report(report);
  page->dataInitHandler();
}

}  // namespace velmora
