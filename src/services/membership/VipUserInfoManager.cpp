/*
 * Resets five fields of the shared VipUserInfo in place, so other holders of the pointer see it
 * too.
 */
#include "services/membership/VipUserInfoManager.h"

namespace velmora {

void VipUserInfoManager::cleanLocalData() {
  vipUserInfo->isHouseVipBroker = true;
  vipUserInfo->isVipBroker = false;
  vipUserInfo->userServerBusiness = QString();
  vipUserInfo->setUserServerCompany({});
  vipUserInfo->userServerTime = 0;
}

}  // namespace velmora
