#pragma once

#include "imsocket/sign/SignItems.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "mvc/BeanBase.h"
#include "platform/LocationVo.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Where the device is; null while there is no fix that names a place.
std::shared_ptr<const LocationVo> checkInPosition();

// A usage report of the check-in, and one about a community.
void reportCheckIn(const char* key);
void reportCheckIn(const char* key, const VilageInfo& community);

// The hint about how a check-in has ended. The count of those that are left today has this colour.
void tellCheckIn(const Outcome<SignInResp>& outcome, const QString& countColor = "#0FB3EA");

// The two calls that the desks' offer and the check-in screens have in common.
class CheckInCalls {
 public:
  // Without a position it fails, and nothing is sent.
  void askNearby(const Reply<GetNearVilageResp>& reply);
  // A success is in BrokerRegistrationManager before the reply hears of it.
  void signIn(const VilageInfo& community, const UserInfo& user, const VipUserInfo& membership,
              const Reply<SignInResp>& reply);

 private:
  LineCalls line_;
};

}  // namespace velmora
