#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"

namespace velmora {

// Loads a recruiter's profile at the login, and clears it after the logout. Also stores whether the app looks up the
// résumés of people who call.
class ZPUserInfoManager : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  // Loads the recruiter's profile. Call it in the last step of the login, when the user's database is open. If loading
  // fails, the profile stays as it is: empty at the first login.
  void getZPUserVipInfo(const Reply<Nothing>& reply);
  // Sets whether the app looks up the résumés of people who call: 1 for yes, any other value for no. If the setting
  // cannot be stored, returns false, and the setting applies to this login only.
  bool setPhoneListenerValue(int value);
  void cleanLocalData();

 private:
  void takeProfile(const Json& profile);

  HireCalls hire_;
};

}  // namespace velmora
