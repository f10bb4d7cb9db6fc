#pragma once

#include "platform/DeviceServices.h"
#include "platform/LocationVo.h"
#include "runtime/Clock.h"

namespace velmora {

// Finds the position in attempts of at most a minute and anew every half hour. A subclass does the finding: it hands
// each position to take().
class RefreshingLocation : public ILocationManager {
 public:
  static constexpr int REFRESH_MS = 1'800'000;
  static constexpr int ATTEMPT_MS = 60'000;

  RefreshingLocation();
  void startLocation() override;
  void stopLocation() override;
  void getNowLocation() override;

 protected:
  virtual void beginFinding() = 0;
  virtual void endFinding() = 0;
  // One position is wanted soon.
  virtual void findNow() = 0;
  void take(const std::shared_ptr<LocationVo>& fix);
  // The device cannot find it. The user hears so once: the app asks by itself every half hour.
  void reportNoPosition();

 private:
  void refresh();

  bool running_ = false;
  bool now_ = false;  // the next position answers getNowLocation()
  bool told_ = false;
  Timer refresh_, attempt_;
};

}  // namespace velmora
