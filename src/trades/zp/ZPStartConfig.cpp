#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {
  declareBatch();
  declareCities();
  declareDetail();
  declarePackages();
  declareResumes();
  declareDesk();
  declareOptimization();
  declareSearch();
  declareStream();
  declareTalent();
}

}  // namespace velmora
