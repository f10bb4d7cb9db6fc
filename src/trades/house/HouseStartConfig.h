#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of the estate agent: his desk, his listings, and the owners' listings.
class HouseStartConfig : public Configuration {
 public:
  HouseStartConfig();

 private:
  // Each stands in the folder of its feature.
  void declareBidding();
  void declareOwners();
  void declareDesk();
  void declareListings();
  void declareDetail();
  void declareCalculators();
  void declareCheckIn();
};

}  // namespace velmora
