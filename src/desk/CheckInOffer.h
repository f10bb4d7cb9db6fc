#pragma once

#include "desk/CheckInCalls.h"
#include "desk/DeskScreen.h"
#include "ui/component/IMController.h"

namespace velmora {

// Offers the broker a check-in at a community nearby, at most once until they log out. The offer appears when the
// position is known and the desk is in front without another pop-up. It does not appear if the broker has checked in
// since the login, or if the app knows that the server would refuse the check-in.
class CheckInOffer : public IMController {
 public:
  std::shared_ptr<CheckInCalls> checkInCalls;

  void onCreated() override;
  // Call it each time a broker's desk is shown.
  void deskShown(const std::shared_ptr<DeskScreen>& desk);
  void mainInterfaceActive(int tabIndex);

 private:
  void onLocated(EventObject&) { findCommunity(); }
  void findCommunity();
  void offerIfInFront();

  std::weak_ptr<DeskScreen> desk_;
  bool hasAsked_ = false;
  std::optional<VilageInfo> brokerRegistationData_;
  Subscription userGone_;
};

}  // namespace velmora
