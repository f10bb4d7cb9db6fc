#include "shell/session/SessionCloser.h"

#include "model/CarWorkbenchData.h"
#include "model/UserSession.h"
#include "model/WorkBenchData.h"
#include "services/passport/PPUManager.h"
#include "ui/tabs/IMTabNavigatorManager.h"

namespace velmora {

void SessionCloser::forgetUser() {
  // First tell all features that the session has ended: to store their data, they need the merchant's id, which is
  // deleted below.
  UserSession::instance().end();
  userInfoManager->cleanLocalData();
  userInfoManager->cleanSelfData();
  vipUserInfoManager->cleanLocalData();
  zpUserInfoManager->cleanLocalData();
  VipUserInfo& membership = *vipUserInfoManager->vipUserInfo;
  membership.userServerInfos.clear();
  membership.userServerPostInfo.clear();
  membership.vipType = VipUserInfo::QRN_FATHER_TYPE_NULL;
  WorkBenchData::getInstance().initData();
  CarWorkbenchData::getInstance().reset();
  PPUManager::getinstance().forget();
  IMTabNavigatorManager::getInstance().removeAllTab();
}

}  // namespace velmora
