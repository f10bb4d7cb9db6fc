/*
 * Builds the recruiter's module by running the declarations of its features one after another, all
 * while the configuration object is being constructed.
 */
#include "zp/ZPStartConfig.h"

namespace velmora {

ZPStartConfig::ZPStartConfig() {
  declareBatch();
  declareCities();
  declareCompany();
  declareDetail();
  declareJobForms();
  declarePublishPermission();
  declareJobList();
  declareJobPickers();
  declareWorkArea();
  declarePackages();
  declareResumes();
  declareDesk();
  declareOptimization();
  declareQuickJobs();
  declareSearch();
  declareShop();
  declareStream();
  declareTalent();
}

}  // namespace velmora
