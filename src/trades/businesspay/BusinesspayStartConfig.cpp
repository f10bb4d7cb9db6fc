/*
 * Registers the beans of all four features as soon as it is constructed.
 */
#include "businesspay/BusinesspayStartConfig.h"

namespace velmora {

BusinesspayStartConfig::BusinesspayStartConfig() {
  declareTop();
  declareSmart();
  declareCoupons();
  declareRecharge();
}

}  // namespace velmora
