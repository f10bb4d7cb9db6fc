/*
 * Opens the address book import screen when its event arrives, through a controller that has the
 * import bean as its model.
 */
#include "crm/CRMConfig.h"
#include "crm/import/CRMBatchToCustomerFromMailListModel.h"
#include "crm/import/CRMBatchToCustomerFromMailListView.h"

namespace velmora {

void CRMConfig::declareImport() {
  bean<CRMBatchToCustomerFromMailListModel>("mailListModel");
  controller("crmbatchToCustomerFromMailListController")
      .with(&CRMController::model, "mailListModel")
      .on(CRMCustomerEvents::SHOW_BATCH_FROM_MAIL_LIST, &CRMController::open<CRMBatchToCustomerFromMailListView>);
}

}  // namespace velmora
