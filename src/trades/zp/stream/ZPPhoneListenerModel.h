#pragma once

#include "platform/DeviceEvents.h"
#include "services/recruiter/ZPUserInfoManager.h"

namespace velmora {

// After a call, shows the recruiter the résumé of whoever it was with. It says nothing of a failure.
class ZPPhoneListenerModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPUserInfoManager> zpUserInfoManager;

  // Until the user changes.
  void start() { listen(true); }

 private:
  void listen(bool on);
  void onHungUp(PhoneListenerEvent& event);
  void onCardTapped(PhoneListenerEvent& event);
  void onTurnedOff(PhoneListenerEvent&) { zpUserInfoManager->setPhoneListenerValue(0); }

  HireCalls hire_;
  const Subscription userGone_ = UserSession::instance().onEnd([this] { listen(false); });
};

}  // namespace velmora
