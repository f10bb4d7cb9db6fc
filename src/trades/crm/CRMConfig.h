#pragma once

#include "crm/CRMController.h"
#include "mvc/Configuration.h"

namespace velmora {

// The document of the customer book.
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

  // Each stands in the folder of its feature.
  void declareTab();
  void declareCard();
  void declareImport();
  void declareMessages();
};

}  // namespace velmora
