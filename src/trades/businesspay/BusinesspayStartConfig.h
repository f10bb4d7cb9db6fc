#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the features with which merchants pay to promote their posts, for example with a place at the top of a
// list. Also registers the pay page, which other modules open, too.
class BusinesspayStartConfig : public Configuration {
 public:
  BusinesspayStartConfig();

 private:
  // Each of these functions registers the beans of one feature: objects such as models, which the Framework creates
  // when they are first needed. The function is defined in the feature's folder.
  void declareTop();
  void declareSmart();
  void declareCoupons();
  void declareRecharge();
};

}  // namespace velmora
