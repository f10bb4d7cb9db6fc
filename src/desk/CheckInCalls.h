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

// The community at which the merchant checks in. It is compared by its id, since each fetch creates new records.
struct CheckIn {
  CommunityPtr community;
  const char* report;  // key of the usage report that is sent on success
  bool operator==(const CheckIn& other) const { return community->vilage_id == other.community->vilage_id; }
};

namespace HouseEvent {
inline constexpr Change<CheckIn, SignInResp> CLICK_REGISTRATION_EVENT{"click_registration_event", "签到"};
// Sent after a successful check-in. The lists in BrokerRegistrationManager and the community's record already include
// the check-in.
inline constexpr Event<> GET_REGISTRATION_DATA_REFRESH{"get_registration_data_refresh"};
}  // namespace HouseEvent

// Returns the device's position; null while no valid one is known.
std::shared_ptr<const LocationVo> checkInPosition();

// Sends a usage report that names the community.
void reportCheckIn(const char* key, const VilageInfo& community);

// Shows the hint that a check-in has succeeded. `countColor` is the colour of the number of check-ins left today.
void tellCheckIn(const SignInResp& done, const QString& countColor = "#0FB3EA");

// Checks the merchant in at a community (a housing estate), and requests data about check-ins. The desks of estate
// agents and the check-in screens share this class.
class CheckInCalls : public BroadcastBean {
 public:
  CheckInCalls();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<VipUserInfo> vipUserInfo;

  // Requests the communities near the device. If the position is unknown, sends no request and replies with a failure.
  void askNearby(const Reply<GetNearVilageResp>& reply);
  // Requests the merchant's check-in state, and stores it in BrokerRegistrationManager. Also called after each
  // successful check-in.
  void askState();

 private:
  void signIn(const VilageInfo& community, const Reply<SignInResp>& reply);
  void checkedIn(const CommunityPtr& community, const SignInResp& done);

  LineCalls line_, state_;
};

}  // namespace velmora
