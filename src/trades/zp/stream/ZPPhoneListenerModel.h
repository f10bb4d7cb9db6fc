#pragma once

#include "platform/DeviceEvents.h"
#include "services/recruiter/ZPUserInfoManager.h"

namespace velmora {

// After a phone call, shows the recruiter the résumé of the other person, unless the recruiter has turned this off. If
// the server finds no résumé or does not answer, nothing is shown.
class ZPPhoneListenerModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<ZPUserInfoManager> zpUserInfoManager;

  // Begins to receive an event after each phone call. This ends when the recruiter logs out.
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
