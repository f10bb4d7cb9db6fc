#include "car/CarStartConfig.h"

namespace velmora {

CarStartConfig::CarStartConfig() {
  declareSourcing();
  declareCarForm();
}

}  // namespace velmora
