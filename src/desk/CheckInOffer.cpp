#include "desk/CheckInOffer.h"

#include "desk/BrokerOperationsView.h"
#include "desk/BrokerRegistrationManager.h"
#include "events/IMEvent.h"
#include "platform/PlatformManager.h"
#include "screens/BusyCover.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr int DESK_TAB_INDEX = 0;

}  // namespace

void CheckInOffer::onCreated() {
  userGone_ = UserSession::instance().onEnd([this] {
    desk_.reset();
    nearest_.reset();
    hasAsked_ = false;
  });
}

void CheckInOffer::deskShown(const std::shared_ptr<DeskScreen>& desk) {
  desk_ = desk;
  PlatformManager::instance().locationManager().addEventListener(PlatformConstant::GET_LOCATION_COMPLETE,
                                                                 listener(this, &CheckInOffer::onLocated));
  findCommunity();
  offerIfInFront();
}

void CheckInOffer::findCommunity() {
  if (hasAsked_ || desk_.expired() || !checkInPosition()) return;
  if (!BrokerRegistrationManager::getInstance().showOperationsFlag) return;
  hasAsked_ = true;
  calls_.askNearby([this](const Outcome<GetNearVilageResp>& near) {
    if (!near || near->vilage_infos.isEmpty()) return;
    nearest_ = near->vilage_infos.first();
    offerIfInFront();
  });
}

void CheckInOffer::offerIfInFront() {
  if (!nearest_) return;
  broadcast(IMEvent::QUERT_MAININTERFACE_STATE, std::function<void(bool, int)>([this](bool isCurrent, int tabIndex) {
              if (isCurrent && !navigator().isViewMotioning) mainInterfaceActive(tabIndex);
            }));
}

void CheckInOffer::mainInterfaceActive(int tabIndex) {
  PopUpManager& popUps = PopUpManager::getInstance();
  if (!nearest_ || tabIndex != DESK_TAB_INDEX || popUps.numWindows() > 0) return;
  BrokerRegistrationManager& known = BrokerRegistrationManager::getInstance();
  const auto& state = known.brokerStateData();
  // The server would refuse it.
  if (state && (state->remain_sign_count == 0 || state->signed_vilage_id.contains(nearest_->vilage_id))) return;
  if (!std::exchange(known.showOperationsFlag, false)) return;
  popUps.showWindow(std::make_shared<BrokerOperationsView>(
      *nearest_, UserSession::instance().bound(bound([this] { checkIn(*nearest_); }))));
}

void CheckInOffer::checkIn(const VilageInfo& community) {
  const auto desk = desk_.lock();
  if (!desk) return;
  const std::weak_ptr cover = desk->body->add<BusyCover>();
  calls_.signIn(community, *userInfo, *vipUserInfo, [cover, community](const Outcome<SignInResp>& done) {
    if (const auto shown = cover.lock()) shown->destroy();
    if (!done) return tellCheckIn(done);
    if (const auto& state = BrokerRegistrationManager::getInstance().brokerStateData()) state->is_interrupt = false;
    reportCheckIn(HouseReportLogData::HOUSE_BROKER_REGISTRATION_DESK_CLICK, community);
    if (done->award_day.isEmpty() || done->cur_money == 0) return tellCheckIn(done);
    PopUpManager::getInstance().cleanPool();
    PopUpManager::getInstance().showWindow(std::make_shared<BrokerOperationsResultView>(*done));
  });
}

}  // namespace velmora
