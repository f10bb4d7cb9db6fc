/*
 * Tells the listing's detail screens to reload, and gets the device's IMEI through the push
 * manager.
 */
#include "businesspay/parts/Promoted.h"

#include "events/BusinessPayEvent.h"
#include "mvc/Framework.h"
#include "platform/PlatformManager.h"

namespace velmora {

void Promoted::refreshDetail() const {
  Framework::getInstance().broadcast(IMEvent::REFRESH_ESTATE_DETAIL_VIEW, listing, channel);
}

QString buyersImei() {
  return PlatformManager::instance().pushManager().imei();
}

}  // namespace velmora
