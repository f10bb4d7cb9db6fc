#pragma once

#include "screens/ScreenController.h"

namespace velmora {

// Opens the screens of a feature of the customer book. Requests that several features need, such as calling a customer,
// go to the three models below. All others go to the feature's own model.
class CRMController : public ScreenController {
 public:
  std::shared_ptr<AbstractLogicModel> customerListViewModel, crmContactDataModel, crmReportModel;

 protected:
  void req(const HandleTokenPtr& token) override;
};

}  // namespace velmora
