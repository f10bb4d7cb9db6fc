#include "house/HouseStartConfig.h"

namespace velmora {

HouseStartConfig::HouseStartConfig() {
}

}  // namespace velmora
