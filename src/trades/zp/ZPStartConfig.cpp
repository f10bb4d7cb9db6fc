#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {
  declareCities();
  declareDetail();
  declarePackages();
  declareResumes();
  declareDesk();
  declareOptimization();
  declareSearch();
  declareStream();
}

}  // namespace velmora
