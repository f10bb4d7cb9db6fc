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
  void declareDetail();
  void declareJobForms();
  void declareLastInfo();
  void declarePublishPermission();
  void declareJobList();
  void declareJobPickers();
  void declareWorkArea();
  void declarePackages();
  void declareResumes();
  void declareDesk();
  void declareOptimization();
  void declareSearch();
  void declareStream();
  void declareTalent();
};

}  // namespace velmora
