#include "model/UserInfo.h"

#include "model/UserSession.h"
#include "mvc/Configuration.h"

namespace velmora {

UserInfo& UserInfo::getInstance() {
  static UserInfo nobody;  // where no document names the bean: a test of a single screen
  return Configuration::getConfig("userInfo") ? *Framework::getInstance().bean<UserInfo>("userInfo") : nobody;
}

void UserInfo::setIsOffline(bool offline) {
  isOffline_ = offline;
  isOnline = !offline;
  UserSession::instance().lineChanged(isOnline);
}

}  // namespace velmora
