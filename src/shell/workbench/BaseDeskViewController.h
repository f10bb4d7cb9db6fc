#pragma once

#include "contacts/UserInfoManager.h"
#include "desk/DeskController.h"
#include "events/CarWorkbenchEvent.h"
#include "events/MainScreenEvents.h"
#include "services/calls/WebCalls.h"
#include "shell/workbench/BaseDeskView.h"

namespace velmora {

// Fills the general desk each time it is shown, and broadcasts what was tapped on it. This desk is the first tab of the
// main screen, unless the merchant's trade or membership has another first tab.
class BaseDeskViewController : public DeskController {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;

  void onCreated() override;
  void showBaseDeskView();
  void askPostCount();
  // Loads the last visitor, message and recommendation from the database. The desks show them in speech bubbles.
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

  // The kind of real-estate merchant; 0 until it is known. The price for refreshing a post on the site depends on it.
  int isHouseBroker = 0;
  LineCalls postCount_;
  WebCalls web_{Config::debug ? Config::WF_DEBUGSERVER_URL : Config::WF_SERVER_URL};
  Subscription userGone_;
};

}  // namespace velmora
