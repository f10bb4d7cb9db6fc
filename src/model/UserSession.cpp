#include "model/UserSession.h"

namespace velmora {

UserSession& UserSession::instance() {
  static UserSession session;
  return session;
}

void UserSession::end() {
  state_ = NEVER_UP;
  dropCallbacks();
  ended_.call();
}

void UserSession::lineChanged(bool isUp) {
  if (isUp || state_ == UP) state_ = isUp ? UP : LOST;
  line_.call(isUp);
}

}  // namespace velmora
