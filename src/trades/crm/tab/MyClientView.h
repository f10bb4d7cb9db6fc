#pragma once

#include "crm/tab/CRMMsgNumRbtn.h"
#include "crm/tab/CRMPage.h"
#include "ui/component/RadioButtonGroup.h"

namespace velmora {

namespace CRMClientTabType {
enum : int { CONTACT = 0, CUSTOMER = 1 };
}

// The customer tab. It has two pages: the phone's call log (on iOS its address book), and the customer cards. If the
// merchant's main screen has no such tab, it opens as a screen of its own.
class MyClientView : public Screen {
 public:
  static constexpr char CONTROLLER[] = "myClientController";

  explicit MyClientView(Place place = STACK);

  // Shows the titles, which depend on whether the merchant is a recruiter. Call it each time the tab is opened: the
  // merchant's profile may have been received only after the tab was created.
  void showTitles();
  // Updates the page of this sub-tab, whether it is shown or not.
  void setUp(int subTab);

 private:
  struct SubTab {
    std::shared_ptr<CRMPage> page;
    const char* report;
  };

  void addTabBar();
  void showChosenPage();

  const std::shared_ptr<CRMMsgNumRbtn> customerCardRbtn_ = std::make_shared<CRMMsgNumRbtn>(CRMMsgNumRbtn::LAST);
  std::shared_ptr<RadioButtonGroup> clientTab_;
  std::vector<SubTab> subTabs_;
};

}  // namespace velmora
