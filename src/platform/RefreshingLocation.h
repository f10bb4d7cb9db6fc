#pragma once

#include "platform/DeviceServices.h"
#include "platform/LocationVo.h"
#include "runtime/Clock.h"

namespace velmora {

// Searches for the position every half hour, for at most a minute. stopLocation() ends only the current search. A
// subclass does the search, and passes each position to take().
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
  // Asks the device for one position as soon as possible.
  virtual void findNow() = 0;
  void take(const std::shared_ptr<LocationVo>& fix);
  // Call it when the device cannot find its position. Ends the search. Only the first call is logged, since the app
  // searches again every half hour.
  void reportNoPosition();

 private:
  void refresh();

  bool running_ = false;
  bool now_ = false;  // whether the next position is the answer to getNowLocation()
  bool told_ = false;
  Timer refresh_, attempt_;
};

}  // namespace velmora
