#pragma once

#include "crm/CRMController.h"
#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans of the customer book, which has the merchant's customer cards. A bean is an object that the
// Framework creates when it is first needed, such as a model.
class CRMConfig : public Configuration {
 public:
  CRMConfig();

 private:
  template <class Controller = CRMController>
  Entry<Controller> controller(const QString& id) {
    return bean<Controller>(id)
        .with(&CRMController::customerListViewModel, "customerListViewModel")
        .with(&CRMController::crmContactDataModel, "crmContactDataModel")
        .with(&CRMController::crmReportModel, "crmReportModel");
  }

  // Each of these functions registers the beans of one feature. It is defined in the feature's folder.
  void declareTab();
  void declareCard();
  void declareImport();
  void declareMessages();
};

}  // namespace velmora
