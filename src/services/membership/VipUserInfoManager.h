#pragma once

#include "model/VipUserInfo.h"

namespace velmora {

// Holds the membership for the features that ask for it, and forgets it with the user.
class VipUserInfoManager : public AbstractLogicModel {
 public:
  std::shared_ptr<VipUserInfo> vipUserInfo;

  // The trade and the list of memberships stay until the next login brings others.
  void cleanLocalData();
};

}  // namespace velmora
