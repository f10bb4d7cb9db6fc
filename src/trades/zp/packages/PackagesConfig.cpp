/*
 * Registers the shop as a bean with its user data, and routes two app events to it, one of them
 * the result of a payment.
 */
#include "events/RechargeEvent.h"
#include "events/SessionEvents.h"
#include "zp/ZPStartConfig.h"
#include "zp/packages/ResumePackageShop.h"

namespace velmora {

void ZPStartConfig::declarePackages() {
  bean<ResumePackageShop>("zpResumePackageShop")
      .with(&ResumePackageShop::userInfo, "userInfo")
      .on(IMEvent::START_LISTENER_AND_CHECK_DATA, &ResumePackageShop::goOn)
      .on(IMEvent::RECHARGE_RESULT_CALLBACK, &ResumePackageShop::afterPayHandler);
}

}  // namespace velmora
