#pragma once

#include "imsocket/vip/FormItems.h"
#include "model/VipUserInfo.h"
#include "mvc/BeanBase.h"
#include "platform/DeviceEvents.h"
#include "services/calls/LineCalls.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// Finds the merchant's city, and the residential communities nearby. Once found, both are kept until the app ends, even
// if the merchant moves. If a function is called again before it has answered, only the new callback is called.
class GeoLocationManager : public AbstractModel {
 public:
  using Communities = std::vector<std::shared_ptr<DictInfo>>;
  static constexpr int POSITION_MS = 20'000;  // how long getCity() and getNearAreas() wait for the device's position
  static constexpr int CITY_DEADLINE_MS = POSITION_MS + PlainCalls::ANSWER_MS;

  std::shared_ptr<VipUserInfo> vipUserInfo;

  void getCity(const Reply<DispLocal>& reply);
  // Calls `use` with the residential communities near the device; with an empty list if the device or the server does
  // not answer.
  void getNearAreas(const std::function<void(const Communities&)>& use);

 private:
  void startGeolocationListener();
  void stopGeolocationListener();
  void onPosition(AndLocationEvent& event);
  void askCity(double longitude, double latitude);
  void askCommunities(double longitude, double latitude);
  void tellCity(const Outcome<DispLocal>& city);
  void tellCommunities();

  std::optional<DispLocal> cityInfo_;
  Communities communityInfo_;
  Reply<DispLocal> wantsCity_;
  std::function<void(const Communities&)> wantsCommunities_;
  Timer patience_;
  PlainCalls map_;
  LineCalls line_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    stopGeolocationListener();
    wantsCity_ = nullptr;
    wantsCommunities_ = nullptr;
  });
};

namespace IMEvent {
// Asks for the residential communities nearby. It carries the callback that gets them.
inline constexpr Event<std::function<void(const std::vector<std::shared_ptr<DictInfo>>&)>> GET_NEAR_DIC_START{
    "getNearDicStart"};
}  // namespace IMEvent

}  // namespace velmora
