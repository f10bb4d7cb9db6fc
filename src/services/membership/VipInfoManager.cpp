/*
 * Reads the merchant's contact once and keeps it until the session ends.
 */
#include "services/membership/VipInfoManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"

namespace velmora {

void VipInfoManager::getVipUserinfo() {
  if (!phone.isEmpty() || !linkname.isEmpty()) return;
  GetVipUserInfoReq request;
  request.timeOut = 30'000;
  request.retryCount = 3;
  line_.ask<GetVipUserInfoResp>(IMSocket::vip(), &IVip::getVipUserInfo, request, [this](const auto& contact) {
    // After a failure both fields stay empty, so the next call asks again.
    if (!contact) return;
    phone = contact->phone;
    linkname = contact->user_name;
  });
}

void VipInfoManager::forget() {
  // Cancel first: a late answer could otherwise bring back the former merchant's contact.
  line_.cancel();
  phone.clear();
  linkname.clear();
}

}  // namespace velmora
