#pragma once

#include "model/VipUserInfo.h"

namespace velmora {

// Holds the merchant's membership for the features that need it, and resets it when the merchant has logged out.
class VipUserInfoManager : public AbstractLogicModel {
 public:
  std::shared_ptr<VipUserInfo> vipUserInfo;

  // Resets a part of the membership. SessionCloser calls it after a logout, and resets the rest itself: vipType,
  // userServerInfos and userServerPostInfo.
  void cleanLocalData();
};

}  // namespace velmora
