#include "model/UserSession.h"

namespace velmora {

UserSession& UserSession::instance() {
  static UserSession session;
  return session;
}

void UserSession::end() {
  dropCallbacks();
  ended_.call();
}

}  // namespace velmora
