#pragma once

#include "car/desk/CarWorkbench.h"
#include "contacts/UserInfoManager.h"
#include "desk/DeskController.h"
#include "events/CarWorkbenchEvent.h"
#include "events/MainScreenEvents.h"

namespace velmora {

// Requests the figures of the dealer's desk, for example each time its tab is selected. Turns the taps on its rows into
// broadcasts.
class CarWorkbenchControl : public DeskController {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<CarIMSocketManager> carIMSocketManager;

  void onCreated() override;
  void showCarDeskView();
  void getInfoCount();

 private:
  void publish() override;
  void opening(Entry entry) override;

  void getTodayVisit();

  void onCookie(EventObject&) { getInfoCount(); }
  void onPosts(EventObject&) { broadcast(CarListEvent::SHOW_MY_LIST_VIEW_EVENT); }
  void onBoard(EventObject&) { broadcast(IMEvent::SHOW_CAR_QUICK_BUSINESS_LIST); }
  void onCustomers(EventObject&) { broadcast(IMEvent::SHOW_MY_CLIENT_TAB, 0); }
};

}  // namespace velmora
