#include "platform/RefreshingLocation.h"

#include "runtime/DLogger.h"

namespace velmora {

RefreshingLocation::RefreshingLocation() {
  refresh_.repeat(REFRESH_MS, [this] { refresh(); });
}

void RefreshingLocation::startLocation() {
  running_ = true;
  attempt_.start(ATTEMPT_MS, [this] { stopLocation(); });
  beginFinding();
}

void RefreshingLocation::stopLocation() {
  running_ = false;
  attempt_.stop();
  endFinding();
}

void RefreshingLocation::getNowLocation() {
  now_ = true;
  startLocation();
  findNow();
}

void RefreshingLocation::refresh() {
  if (running_) stopLocation();
  startLocation();
  getNowLocation();
}

void RefreshingLocation::reportNoPosition() {
  stopLocation();
  // Log the failure, but show no hint: the app searches by itself every half hour, and the user may not need the
  // position. A screen that needs it tells the user itself.
  if (!std::exchange(told_, true)) DLogger::log("此设备不支持定位，请手动选择城市", DLogger::WARN);
}

void RefreshingLocation::take(const std::shared_ptr<LocationVo>& fix) {
  stopLocation();
  // Keep the last good position if the new one is invalid.
  if (!LocationVo::isPlace(fix->b_latitude, fix->b_lontitude)) return;
  fix->isNow = std::exchange(now_, false);
  vo = fix;
  fix->cityCallbackFun = bound([this](LocationVo& found) {
    if (&found != vo.get()) return;  // a late answer: a newer position has replaced this one
    city = found.city;
    dispatchEvent(AndLocationEvent(vo));
  });
  fix->setCity(fix->b_lontitude, fix->b_latitude);
}

}  // namespace velmora
