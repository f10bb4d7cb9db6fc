#pragma once

#include "crm/CRMCustomerEvents.h"
#include "services/calls/LineCalls.h"
#include "services/membership/VipUserInfoManager.h"

namespace velmora {

// Starts calls and text messages to customers, and sends usage reports about them.
class CRMReportModel : public AbstractLogicModel {
 public:
  CRMReportModel();

  std::shared_ptr<VipUserInfoManager> vipUserInfoManager;

 private:
  void checkHasResource(const Reply<bool>& answer);

  LineCalls line_;
};

}  // namespace velmora
