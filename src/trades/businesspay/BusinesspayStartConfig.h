#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of what the merchant pays for: the top of the lists and smart promotion, with coupons and the pay page.
class BusinesspayStartConfig : public Configuration {
 public:
  BusinesspayStartConfig();

 private:
  // Each stands in the folder of its feature.
  void declareTop();
  void declareSmart();
  void declareCoupons();
  void declareRecharge();
};

}  // namespace velmora
