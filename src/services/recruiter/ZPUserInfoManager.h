#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"

namespace velmora {

// Loads the recruiter's profile and forgets it with the user; keeps the switch of the résumé look-up after calls.
class ZPUserInfoManager : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  // The last step of a recruiter's login, after the user's database was opened. A profile that does not load leaves
  // the one that is held: none at the first login.
  void getZPUserVipInfo(const Reply<Nothing>& reply);
  // 1 is on; anything else is off. False when that holds for this login only, as it could not be stored.
  bool setPhoneListenerValue(int value);
  void cleanLocalData();

 private:
  void takeProfile(const Json& profile);

  HireCalls hire_;
};

}  // namespace velmora
