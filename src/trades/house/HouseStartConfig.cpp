/*
 * Constructing the configuration runs all the features' registration functions, one after another.
 */
#include "house/HouseStartConfig.h"

namespace velmora {

HouseStartConfig::HouseStartConfig() {
  declareBidding();
  declareOwners();
  declareDesk();
  declareListings();
  declareDetail();
  declareCalculators();
  declareCheckIn();
}

}  // namespace velmora
