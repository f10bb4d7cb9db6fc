/*
 * Passes the device's position on to a callback. The constructor either asks for a position or
 * reads the one at hand, and each later location event takes the same path through readPosition()
 * and tell().
 */
#include "zp/jobs/form/WorkPlaceFinder.h"

#include "platform/LocationVo.h"
#include "platform/PlatformManager.h"
#include "zp/cities/LocatedPlace.h"

namespace velmora {
namespace {

ILocationManager& locator() {
  return PlatformManager::instance().locationManager();
}

}  // namespace

WorkPlaceFinder::WorkPlaceFinder(OnWorkArea found) : found_(std::move(found)) {
  // Listens before asking, so that an answer that comes at once is not missed.
  locator().addEventListener(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &WorkPlaceFinder::onLocated));
  locator().city.isEmpty() ? locator().getNowLocation() : readPosition();
}

WorkPlaceFinder::~WorkPlaceFinder() {
  locator().removeEventListener(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &WorkPlaceFinder::onLocated));
}

void WorkPlaceFinder::readPosition() {
  const std::shared_ptr<LocationVo> fix = locator().vo;
  if (!fix) return;
  if (fix->descText.isEmpty()) {
    fix->descCallbackFun = bound([this](const LocationVo&) { tell(); });
    fix->getLocationDesction();
  }
  // Does not wait for the street address. The callback may therefore run twice for one position,
  // first with an empty address.
  tell();
}

void WorkPlaceFinder::tell() {
  std::optional<ZPWorkAreaVo> place = locatedPlace();
  if (!place) return;
  place->address = locator().vo->descText;
  found_(*place);
}

}  // namespace velmora
