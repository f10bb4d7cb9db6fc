#include "house/HouseStartConfig.h"

namespace velmora {

HouseStartConfig::HouseStartConfig() {
  declareBidding();
  declareOwners();
  declareDesk();
  declareListings();
}

}  // namespace velmora
