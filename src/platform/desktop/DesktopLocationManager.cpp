/*
 * Reads the position from location.json through a zero-delay timer, which endFinding() can stop,
 * and passes it to take(). If the file holds no JSON object, it reports that there is no position.
 */
#include "platform/desktop/DesktopLocationManager.h"

#include "platform/desktop/DeviceFiles.h"

namespace velmora {

void DesktopLocationManager::findNow() {
  soon_.start(0, [this] { read(); });
}

void DesktopLocationManager::read() {
  constexpr int NETWORK_FIX = 161;
  const QJsonDocument file = DeviceFiles::read("location.json");
  if (!file.isObject()) return reportNoPosition();
  const auto fix = std::make_shared<LocationVo>();
  fix->errorCode = NETWORK_FIX;
  fix->b_latitude = file["latitude"].toDouble(LocationVo::NONE);
  fix->b_lontitude = file["longitude"].toDouble(LocationVo::NONE);
  fix->radius = file["radius"].toDouble(LocationVo::NONE);
  fix->addr = file["address"].toString();
  fix->time = QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("yyyy-MM-dd HH:mm:ss");
  take(fix);
}

}  // namespace velmora
