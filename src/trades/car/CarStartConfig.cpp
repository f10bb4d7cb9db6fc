#include "car/CarStartConfig.h"

namespace velmora {

CarStartConfig::CarStartConfig() {
  declareSourcing();
  declareCarForm();
  declareDesk();
  declareLists();
  declareDetail();
}

}  // namespace velmora
