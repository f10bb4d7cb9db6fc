/*
 * Keeps a contact's shown name in step with the account and nick name, and reduces two presence
 * numbers to online or offline.
 */
#include "model/Friend.h"

namespace velmora {

void Friend::setAccount(const QString& account) {
  account_ = account;
  if (showName.value().isEmpty()) showName = account;
}

void Friend::setNickName(const QString& nickName) {
  nickName_ = nickName;
  showName = nickName;
}

// One client in range is enough: desktop 7 with mobile 0 is online, desktop 4 with mobile 0 is
// not.
bool Friend::online(int desktopState, int mobileState) {
  return (desktopState >= 1 && desktopState <= 3) || (desktopState >= 6 && desktopState <= 8) ||
         (mobileState >= 1 && mobileState <= 3);
}

}  // namespace velmora
