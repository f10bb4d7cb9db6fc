#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {
  declareBatch();
  declareCities();
  declareDetail();
  declareJobForms();
  declareLastInfo();
  declarePublishPermission();
  declareJobList();
  declareJobPickers();
  declareWorkArea();
  declarePackages();
  declareResumes();
  declareDesk();
  declareOptimization();
  declareSearch();
  declareStream();
  declareTalent();
}

}  // namespace velmora
