#pragma once

#include "imsocket/SocketDataAgent.h"
#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"

namespace velmora {

// Loads the recruiter's profile and forgets it with the user; keeps the switch of the résumé look-up after calls.
class ZPUserInfoManager : public AbstractLogicModel {
 public:
  // Hears APIErrorCode::SUCCESS or FAIL, and the answer as it came.
  using Callback = std::function<void(int code, const SocketDataAgent& agent)>;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

  // The last step of a recruiter's login, after the user's database was opened. A profile that does not load leaves
  // userType at NotZPUser.
  void getZPUserVipInfo(const Callback& callback);
  // 1 is on; anything else is off.
  void setPhoneListenerValue(int value);
  void cleanLocalData();

 private:
  bool takeProfile(const SocketDataAgent& agent);
};

}  // namespace velmora
