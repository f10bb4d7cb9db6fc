#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {
  declareResumes();
  declareDesk();
  declareOptimization();
  declareStream();
}

}  // namespace velmora
