/*
 * Registers the models that the customer book's features share, under the ids that controller()
 * injects, then has each feature register its own beans.
 */
#include "crm/CRMConfig.h"

#include "crm/phone/CRMContactDataModel.h"
#include "crm/phone/CRMReportModel.h"
#include "crm/store/CRMCustomerListModel.h"

namespace velmora {

CRMConfig::CRMConfig() {
  bean<CRMCustomerListModel>("customerListViewModel");
  bean<CRMContactDataModel>("crmContactDataModel");
  bean<CRMReportModel>("crmReportModel").with(&CRMReportModel::vipUserInfoManager, "vipUserInfoManager");
  declareTab();
  declareCard();
  declareImport();
  declareMessages();
}

}  // namespace velmora
