#include "model/UserInfo.h"

#include "model/UserSession.h"
#include "mvc/Configuration.h"

namespace velmora {

UserInfo& UserInfo::getInstance() {
  // Used in tests that show a single screen without the app's configuration. The bean "userInfo" does not exist then.
  static UserInfo nobody;
  return Configuration::getConfig("userInfo") ? *Framework::getInstance().bean<UserInfo>("userInfo") : nobody;
}

void UserInfo::setIsOffline(bool offline) {
  isOffline_ = offline;
  isOnline = !offline;
  UserSession::instance().lineChanged(isOnline);
}

}  // namespace velmora
