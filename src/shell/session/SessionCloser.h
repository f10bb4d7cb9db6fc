#pragma once

#include "contacts/UserInfoManager.h"
#include "services/membership/VipUserInfoManager.h"
#include "services/recruiter/ZPUserInfoManager.h"

namespace velmora {

// Deletes the merchant's data from memory, for example when they log out. Also ends the UserSession, on which the
// features delete their own data.
class SessionCloser : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<VipUserInfoManager> vipUserInfoManager;
  std::shared_ptr<ZPUserInfoManager> zpUserInfoManager;

  void forgetUser();
};

}  // namespace velmora
