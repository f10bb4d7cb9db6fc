#pragma once

#include "contacts/UserInfoManager.h"
#include "events/HouseEvents.h"
#include "events/IMEvent.h"
#include "model/UserSession.h"
#include "model/VipUserInfo.h"
#include "services/calls/LineCalls.h"
#include "services/calls/WebCalls.h"
#include "services/membership/VIPBrokerManager.h"
#include "shell/workbench/BaseDeskView.h"
#include "ui/component/IMController.h"

namespace velmora {

// Fills the general desk each time it is shown, and turns its taps into broadcasts to the modules.
class BaseDeskViewController : public IMController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<VIPBrokerManager> vipBrokerManager;

  void onCreated() override;
  void showBaseDeskView();
  // Who came, wrote and was recommended last, as it is stored.
  void getRecentInfo();
  void statusImgJudge(int status);

 private:
  std::shared_ptr<BaseDeskView> view() const { return baseDeskView.lock(); }
  void listen(BaseDeskView& desk);
  void askFigures();
  void askHouseData();
  void report(const char* key) const;
  void enterPublication(int trade);

  void onLocation(EventObject&);
  void onPublish(EventObject&);
  void onVisitors(EventObject&);
  void onRecommendations(EventObject&);
  void onChats(EventObject&);
  void onPosts(ClassifyBtnEvent& event);
  void onTool(HouseEvents& event);
  void onCheckIn(EventObject&);
  void onBoard(EventObject&) { broadcast(IMEvent::SHOW_CAR_QUICK_BUSINESS_LIST); }
  void onCustomers(EventObject&) { broadcast(IMEvent::SHOW_MY_CLIENT_TAB, 0); }

  std::weak_ptr<BaseDeskView> baseDeskView;
  int isHouseBroker = 0;  // what kind of real-estate merchant; 0 until it is known
  LineCalls line_;
  WebCalls web_{Config::debug ? Config::WF_DEBUGSERVER_URL : Config::WF_SERVER_URL};
  Subscription userGone_;
};

}  // namespace velmora
