#pragma once

#include "desk/CheckInOffer.h"
#include "desk/DeskScreen.h"
#include "events/HouseEvents.h"
#include "imsocket/vip/IVip.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "services/calls/LineCalls.h"
#include "services/membership/VIPBrokerManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// The base of the controllers that fill a desk, the first tab of the main screen. It opens the screens behind the
// buttons and rows that all desks have.
class DeskController : public IMController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<VIPBrokerManager> vipBrokerManager;
  std::shared_ptr<CheckInOffer> checkInOffer;

  void statusImgJudge(int status);

 protected:
  enum Entry { VISITORS, RECOMMENDATIONS, CHATS, IMAGE_ASSISTANT, MORTGAGE, TAX };

  // Call it when the main screen shows its desk. Requests yesterday's figures, handles the desk's taps from then on,
  // and returns the desk; null if the main screen has no desk of this class.
  template <class Desk>
  std::shared_ptr<Desk> show() {
    const auto desk = std::dynamic_pointer_cast<Desk>(deskTab());
    if (desk) take(desk);
    return desk;
  }
  // Returns the desk that show() has returned last; null once it is gone.
  template <class Desk = DeskScreen>
  std::shared_ptr<Desk> view() const {
    return std::static_pointer_cast<Desk>(deskView_.lock());
  }

  // Requests how many visits and how many recommended customers there were today, and again after each reconnection:
  // the numbers may have grown while the app was offline. `reply` receives each answer, not only the first.
  void askCounts(const Reply<GetRecommendCountResp>& reply);
  // Requests the merchant's check-in state, and lets the desk offer a check-in at a nearby community. Also requests the
  // device's position if it is unknown, since the offer depends on it.
  void askCheckInState();

  // Called when the merchant taps the publish button; while offline only if `publishesOffline_` is set.
  virtual void publish() = 0;
  // Called just before the screen behind this entry opens.
  virtual void opening(Entry entry) = 0;

  // Whether publish() is also called while the app is offline. Car dealers can then open their stored drafts, which
  // need no connection.
  bool publishesOffline_ = false;

 private:
  static std::shared_ptr<Element> deskTab();
  void take(const std::shared_ptr<DeskScreen>& desk);
  void askYesterday();

  void onPublicBtnClick(EventObject&);
  void onPvLabelClick(EventObject&);
  void onRecLabelClick(EventObject&);
  void onChatLabelClick(EventObject&);
  void houseToolsClickHandler(HouseEvents& event);
  void houseBrokerClickHandler(EventObject&);

  std::weak_ptr<DeskScreen> deskView_;
  LineCalls counts_;
  Subscription lineIsBack_;
};

}  // namespace velmora
