#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans for estate agents: the desk, their own listings and the owners' listings, with bidding,
// calculators and check-ins.
class HouseStartConfig : public Configuration {
 public:
  HouseStartConfig();

 private:
  // Each of these functions registers the beans of one feature. It is defined in the feature's folder.
  void declareBidding();
  void declareOwners();
  void declareDesk();
  void declareListings();
  void declareDetail();
  void declareCalculators();
  void declareCheckIn();
};

}  // namespace velmora
