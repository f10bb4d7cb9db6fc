#pragma once

#include "crm/store/CustomersProxy.h"
#include "screens/ScreenController.h"
#include "ui/alerts/Hints.h"

namespace velmora {

// A controller of the customer book. Any screen may read the cards and the phone's books, call and text; what else it
// asks goes to the model of its feature.
class CRMController : public ScreenController {
 public:
  std::shared_ptr<AbstractLogicModel> customerListViewModel, crmContactDataModel, crmReportModel;

  // A screen that makes new cards. Who has no room for one reads so before he fills it in.
  template <class Opened, class... Given>
  void openToAdd(const Given&... given) {
    if (const auto full = CustomersProxy::getInstance().refusal()) return showWarning(full->text);
    open<Opened>(given...);
  }

 protected:
  void req(const HandleTokenPtr& token) override;
};

}  // namespace velmora
