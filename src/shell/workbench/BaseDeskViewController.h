#pragma once

#include "contacts/UserInfoManager.h"
#include "desk/DeskController.h"
#include "events/CarWorkbenchEvent.h"
#include "events/MainScreenEvents.h"
#include "services/calls/WebCalls.h"
#include "shell/workbench/BaseDeskView.h"

namespace velmora {

// Fills the general desk each time it is shown, and turns its taps into broadcasts to the modules.
class BaseDeskViewController : public DeskController {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;

  void onCreated() override;
  void showBaseDeskView();
  void askPostCount();
  // Who came, wrote and was recommended last, as it is stored: for the bubbles of every desk.
  void getRecentInfo();

 private:
  void publish() override;
  void opening(Entry entry) override;

  void askFigures();
  void askHouseData();
  void enterPublication(int trade);

  void onPosts(ClassifyBtnEvent& event);
  void onBoard(EventObject&) { broadcast(IMEvent::SHOW_CAR_QUICK_BUSINESS_LIST); }
  void onCustomers(EventObject&) { broadcast(IMEvent::SHOW_MY_CLIENT_TAB, 0); }

  int isHouseBroker = 0;  // what kind of real-estate merchant; 0 until it is known
  LineCalls postCount_;
  WebCalls web_{Config::debug ? Config::WF_DEBUGSERVER_URL : Config::WF_SERVER_URL};
  Subscription userGone_;
};

}  // namespace velmora
