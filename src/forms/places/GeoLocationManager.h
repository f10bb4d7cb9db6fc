#pragma once

#include "imsocket/vip/FormItems.h"
#include "model/VipUserInfo.h"
#include "mvc/BeanBase.h"
#include "platform/DeviceEvents.h"
#include "services/calls/LineCalls.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// Where the merchant is: his city, and the communities around him. What was found once answers at once for the rest of
// the run. Of each question only the newest asker is answered.
class GeoLocationManager : public AbstractModel {
 public:
  using Communities = std::vector<std::shared_ptr<DictInfo>>;
  static constexpr int POSITION_MS = 20'000;  // so long does a question wait for the device
  static constexpr int CITY_DEADLINE_MS = POSITION_MS + PlainCalls::ANSWER_MS;

  std::shared_ptr<VipUserInfo> vipUserInfo;

  void getCity(const Reply<DispLocal>& reply);
  // There are none when the device or the server does not say.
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
// Hears the places nearby.
inline constexpr Event<std::function<void(const std::vector<std::shared_ptr<DictInfo>>&)>> GET_NEAR_DIC_START{
    "getNearDicStart"};
}  // namespace IMEvent

}  // namespace velmora
