#include "model/UserInfo.h"

#include "model/UserSession.h"

namespace velmora {

UserInfo& UserInfo::getInstance() {
  static UserInfo instance;
  return instance;
}

void UserInfo::setIsOffline(bool offline) {
  isOffline_ = offline;
  isOnline = !offline;
  UserSession::instance().lineChanged(isOnline);
}

}  // namespace velmora
