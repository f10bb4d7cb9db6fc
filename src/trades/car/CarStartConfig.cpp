#include "car/CarStartConfig.h"

namespace velmora {

CarStartConfig::CarStartConfig() {
}

}  // namespace velmora
