#pragma once

#include "crm/CRMCustomerEvents.h"
#include "services/calls/LineCalls.h"
#include "services/membership/VipUserInfoManager.h"

namespace velmora {

// Calls and texts customers, and reports that it did.
class CRMReportModel : public AbstractLogicModel {
 public:
  CRMReportModel();

  std::shared_ptr<VipUserInfoManager> vipUserInfoManager;

 private:
  void checkHasResource(const Reply<bool>& answer);

  LineCalls line_;
};

}  // namespace velmora
