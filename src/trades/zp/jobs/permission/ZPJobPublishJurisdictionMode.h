#pragma once

#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "services/recruiter/HireCalls.h"
#include "zp/jobs/permission/PublishGate.h"

namespace velmora {

// Asks the server whether the recruiter may publish a job now.
class ZPJobPublishJurisdictionMode : public AbstractLogicModel {
 public:
  ZPJobPublishJurisdictionMode();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;

 private:
  void check(bool takesQuickJobs, const Reply<QuickJobs>& reply);

  HireCalls hire_;
};

}  // namespace velmora
