#include "services/membership/VipInfoManager.h"

#include "imsocket/IMSocket.h"
#include "imsocket/SocketErrorCode.h"
#include "imsocket/vip/IVip.h"

namespace velmora {

void VipInfoManager::getVipUserinfo() {
  forget();
  refresh();
}

void VipInfoManager::refresh() {
  GetVipUserInfoReq request;
  request.timeOut = 30'000;
  request.retryCount = 3;
  IMSocket::vip().getVipUserInfo(request, bound([this](const SocketDataAgent& agent) {
                                   const auto* const contact = agent.as<GetVipUserInfoResp>();
                                   if (agent.code != SocketErrorCode::SUCCESS || !contact) return;
                                   phone = contact->phone;
                                   linkname = contact->user_name;
                                 }));
}

void VipInfoManager::forget() {
  dropCallbacks();
  phone.clear();
  linkname.clear();
}

}  // namespace velmora
