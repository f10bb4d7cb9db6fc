#include "car/CarStartConfig.h"

namespace velmora {

CarStartConfig::CarStartConfig() {
  declareSourcing();
}

}  // namespace velmora
