#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of the recruiter: his messages, his desk and the résumés.
class ZPStartConfig : public Configuration {
 public:
  ZPStartConfig();

 private:
  // Each stands in the folder of its feature.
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
