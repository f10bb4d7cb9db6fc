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

// What the controllers of the desks have in common: they fill a DeskScreen each time it is shown, and turn the taps on
// its shared parts into broadcasts.
class DeskController : public IMController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;
  std::shared_ptr<VIPBrokerManager> vipBrokerManager;
  std::shared_ptr<CheckInOffer> checkInOffer;

  void statusImgJudge(int status);

 protected:
  enum Entry { VISITORS, RECOMMENDATIONS, CHATS, IMAGE_ASSISTANT, MORTGAGE, TAX };

  // Takes the desk of the main screen, listens to it and asks for yesterday's figures. Null when it is of another kind.
  template <class Desk>
  std::shared_ptr<Desk> show() {
    const auto desk = std::dynamic_pointer_cast<Desk>(deskTab());
    if (desk) take(desk);
    return desk;
  }
  // The one that was shown last, while it is there.
  template <class Desk = DeskScreen>
  std::shared_ptr<Desk> view() const {
    return std::static_pointer_cast<Desk>(deskView_.lock());
  }

  // What the server has counted today, now and when the line is back: it alone knows who has come meanwhile.
  void askCounts(const Reply<GetRecommendCountResp>& reply);
  // Also has the device find out where it is, which a check-in needs, and lets the desk offer one.
  void askCheckInState();

  // The merchant wants to write a post, and is online unless `publishesOffline_`.
  virtual void publish() = 0;
  // Just before the entry's screen opens.
  virtual void opening(Entry entry) = 0;

  bool publishesOffline_ = false;  // the way to his drafts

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
