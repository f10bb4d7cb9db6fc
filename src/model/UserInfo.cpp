#include "model/UserInfo.h"

namespace velmora {

UserInfo& UserInfo::getInstance() {
  static UserInfo instance;
  return instance;
}

void UserInfo::setIsOffline(bool offline) {
  isOffline_ = offline;
  isOnline = !offline;
}

}  // namespace velmora
