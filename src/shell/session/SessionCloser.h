#pragma once

#include "contacts/UserInfoManager.h"
#include "services/membership/VipUserInfoManager.h"
#include "services/recruiter/ZPUserInfoManager.h"

namespace velmora {

// The one place where everything that belongs to the merchant is dropped: here what the shell keeps, and through
// UserSession what the features keep.
class SessionCloser : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<VipUserInfoManager> vipUserInfoManager;
  std::shared_ptr<ZPUserInfoManager> zpUserInfoManager;

  void forgetUser();
};

}  // namespace velmora
