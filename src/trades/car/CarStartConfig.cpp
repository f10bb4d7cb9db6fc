/*
 * Runs each feature's bean declarations while the configuration is being constructed.
 */
#include "car/CarStartConfig.h"

namespace velmora {

CarStartConfig::CarStartConfig() {
  declarePromotion();
  declareBoard();
  declareSourcing();
  declareCarForm();
  declareDesk();
  declareLists();
  declareDetail();
}

}  // namespace velmora
