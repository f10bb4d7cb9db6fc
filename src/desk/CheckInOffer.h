#pragma once

#include "desk/CheckInCalls.h"
#include "desk/DeskScreen.h"
#include "ui/component/IMController.h"

namespace velmora {

// Once in a login, a broker's desk offers to check in at the nearest community, unless he has done so today. The offer
// waits for a position, and for a moment at which the desk is in front with no other pop-up over it.
class CheckInOffer : public IMController {
 public:
  std::shared_ptr<CheckInCalls> checkInCalls;

  void onCreated() override;
  // Each time that a broker's desk is shown.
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
