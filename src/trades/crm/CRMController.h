#pragma once

#include "screens/ScreenController.h"

namespace velmora {

// A controller of the customer book. Any screen may read the cards and the phone's books, call and text; what else it
// asks goes to the model of its feature.
class CRMController : public ScreenController {
 public:
  std::shared_ptr<AbstractLogicModel> customerListViewModel, crmContactDataModel, crmReportModel;

 protected:
  void req(const HandleTokenPtr& token) override;
};

}  // namespace velmora
