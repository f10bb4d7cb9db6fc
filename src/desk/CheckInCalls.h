#pragma once

#include "desk/BrokerRegistrationManager.h"
#include "imsocket/sign/SignItems.h"
#include "model/UserInfo.h"
#include "model/VipUserInfo.h"
#include "mvc/BeanBase.h"
#include "platform/LocationVo.h"
#include "services/calls/LineCalls.h"
#include "services/changes/Changes.h"

namespace velmora {

// Where to check in. Each fetch makes new records, so the same community may have several.
struct CheckIn {
  CommunityPtr community;
  const char* report;  // the usage report of its success
  bool operator==(const CheckIn& other) const { return community->vilage_id == other.community->vilage_id; }
};

namespace HouseEvent {
inline constexpr Change<CheckIn, SignInResp> CLICK_REGISTRATION_EVENT{"click_registration_event", "签到"};
// A check-in has changed the lists, and the record of its community.
inline constexpr Event<> GET_REGISTRATION_DATA_REFRESH{"get_registration_data_refresh"};
}  // namespace HouseEvent

// Where the device is; null while there is no fix that names a place.
std::shared_ptr<const LocationVo> checkInPosition();

// A usage report of the check-in, and one about a community.
void reportCheckIn(const char* key, const VilageInfo& community);

// The hint about a check-in that was taken. The count of those that are left today has this colour.
void tellCheckIn(const SignInResp& done, const QString& countColor = "#0FB3EA");

// What the desks' offer and the check-in screens have in common. It carries out CLICK_REGISTRATION_EVENT.
class CheckInCalls : public BroadcastBean {
 public:
  CheckInCalls();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;

  // Without a position it fails, and nothing is sent.
  void askNearby(const Reply<GetNearVilageResp>& reply);
  // What the desks tell of his check-ins; it is read anew after each.
  void askState();

 private:
  void signIn(const VilageInfo& community, const Reply<SignInResp>& reply);
  void checkedIn(const CommunityPtr& community, const SignInResp& done);

  LineCalls line_, state_;
};

}  // namespace velmora
