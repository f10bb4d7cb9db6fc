#include "services/membership/VipInfoManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"

namespace velmora {

void VipInfoManager::getVipUserinfo() {
  forget();
  refresh();
}

void VipInfoManager::ask(std::function<void()> done) {
  GetVipUserInfoReq request;
  request.timeOut = 30'000;
  request.retryCount = 3;
  line_.ask<GetVipUserInfoResp>(IMSocket::vip(), &IVip::getVipUserInfo, request, [this, done](const auto& contact) {
    if (contact) {
      phone = contact->phone;
      linkname = contact->user_name;
    }
    done();
  });
}

void VipInfoManager::forget() {
  line_.cancel();
  phone.clear();
  linkname.clear();
}

}  // namespace velmora
