#pragma once

#include "crm/tab/CRMMsgNumRbtn.h"
#include "crm/tab/CRMPage.h"
#include "ui/component/RadioButtonGroup.h"

namespace velmora {

namespace CRMClientTabType {
enum : int { CONTACT = 0, CUSTOMER = 1 };
}

// The customer tab: the phone's call log (on iOS its address book) and the cards. A merchant whose main screen lacks
// the tab gets it as a screen of its own.
class MyClientView : public Screen {
 public:
  static constexpr char CONTROLLER[] = "myClientController";

  explicit MyClientView(Place place = STACK);

  // A recruiter has others, and his profile may come after the screen was made.
  void showTitles();
  // Brings that sub-tab's page up to date, whether it is the one shown or not.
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
