#include "house/HouseStartConfig.h"

namespace velmora {

HouseStartConfig::HouseStartConfig() {
  declareBidding();
  declareOwners();
}

}  // namespace velmora
