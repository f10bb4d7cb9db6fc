#include "house/HouseStartConfig.h"

namespace velmora {

HouseStartConfig::HouseStartConfig() {
  declareBidding();
  declareOwners();
  declareDesk();
}

}  // namespace velmora
