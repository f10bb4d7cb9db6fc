#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The configuration of the recruiter's module: the message stream, the desk, jobs, résumés and the other features.
class ZPStartConfig : public Configuration {
 public:
  ZPStartConfig();

 private:
  // Each function is defined in the folder of its feature.
  void declareBatch();
  void declareCities();
  void declareCompany();
  void declareDetail();
  void declareJobForms();
  void declarePublishPermission();
  void declareJobList();
  void declareJobPickers();
  void declareWorkArea();
  void declarePackages();
  void declareResumes();
  void declareDesk();
  void declareOptimization();
  void declareQuickJobs();
  void declareSearch();
  void declareShop();
  void declareStream();
  void declareTalent();
};

}  // namespace velmora
