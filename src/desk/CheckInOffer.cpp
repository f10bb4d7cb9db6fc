/*
 * Brings together three things that may come in any order: a known position, a nearby community
 * from the server, and a desk in front. deskShown() and each new position start the search through
 * findCommunity(), which asks once and keeps the first community. offerIfInFront() then asks the
 * main screen for its state, and mainInterfaceActive() makes the final checks and shows the
 * pop-up.
 */
#include "desk/CheckInOffer.h"

#include "desk/BrokerOperationsView.h"
#include "desk/BrokerRegistrationManager.h"
#include "desk/DeskEvents.h"
#include "platform/PlatformManager.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr int DESK_TAB_INDEX = 0;

}  // namespace

void CheckInOffer::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    desk_.reset();
    brokerRegistationData_.reset();
    hasAsked_ = false;
  });
}

void CheckInOffer::deskShown(const std::shared_ptr<DeskScreen>& desk) {
  desk_ = desk;
  checkInCalls->askState();
  PlatformManager::instance().locationManager().addEventListener(PlatformConstant::GET_LOCATION_COMPLETE,
                                                                 listener(this, &CheckInOffer::onLocated));
  findCommunity();
  offerIfInFront();
}

void CheckInOffer::findCommunity() {
  if (hasAsked_ || desk_.expired() || !checkInPosition()) return;
  if (!BrokerRegistrationManager::getInstance().showOperationsFlag) return;
  // Set before the call, since askNearby() can reply before it returns and the reply sets this
  // flag again.
  hasAsked_ = true;
  checkInCalls->askNearby([this](const Outcome<GetNearVilageResp>& near) {
    // A failure allows another try at the next position or showing of the desk. A successful but
    // empty answer does not.
    hasAsked_ = bool(near);
    if (!near || near->vilage_infos.isEmpty()) return;
    brokerRegistationData_ = near->vilage_infos.first();
    offerIfInFront();
  });
}

void CheckInOffer::offerIfInFront() {
  if (!brokerRegistationData_) return;
  broadcast(IMEvent::QUERT_MAININTERFACE_STATE, std::function<void(bool, int)>([this](bool isCurrent, int tabIndex) {
              if (isCurrent && !navigator().isViewMotioning) mainInterfaceActive(tabIndex);
            }));
}

void CheckInOffer::mainInterfaceActive(int tabIndex) {
  PopUpManager& popUps = PopUpManager::getInstance();
  if (!brokerRegistationData_ || tabIndex != DESK_TAB_INDEX || popUps.numWindows() > 0) return;
  BrokerRegistrationManager& known = BrokerRegistrationManager::getInstance();
  const auto& state = known.brokerStateData();
  // The server would refuse a check-in: none is left today, or the merchant has checked in at this community.
  if (state && (state->remain_sign_count == 0 || state->signed_vilage_id.contains(brokerRegistationData_->vilage_id)))
    return;
  // Comes after the other checks, so that an offer held back by another tab or pop-up does not use
  // up the only chance.
  if (!std::exchange(known.showOperationsFlag, false)) return;
  // Holds the desk weakly and has its own copy of the community, so the tap still works after the
  // member is reset and does nothing once the desk is gone.
  const auto accepted = [desk = desk_, community = *brokerRegistationData_] {
    if (const auto held = desk.lock()) held->checkIn(community);
  };
  popUps.showWindow(
      std::make_shared<BrokerOperationsView>(*brokerRegistationData_, UserSession::instance().bound(bound(accepted))));
}

}  // namespace velmora
