#include "crm/CRMConfig.h"
#include "crm/messages/CRMBatchSendMsgFromCustomerList.h"
#include "crm/messages/CRMChooseListView.h"
#include "crm/messages/CRMHouseResourceListModel.h"
#include "crm/messages/CRMHouseResourceListView.h"

namespace velmora {

void CRMConfig::declareMessages() {
  using namespace CRMCustomerEvents;
  controller("crmChooseListController").on(SHOW_CHOOSE_LIST_VIEW, &CRMController::open<CRMChooseListView, CRMContacts>);
  controller("crmbatchSendMsgFromCustomerListController")
      .on(SHOW_BATCH_SEND_MSG_FROM_CUSTOMER_LIST, &CRMController::open<CRMBatchSendMsgFromCustomerList>);
  bean<CRMHouseResourceListModel>("crmHouseResourceListModel")
      .with(&CRMHouseResourceListModel::vipUserInfoManager, "vipUserInfoManager");
  controller("crmHouseResourceListController")
      .with(&CRMController::model, "crmHouseResourceListModel")
      .on(SHOW_HOUSE_RESOURCE_LIST_VIEW, &CRMController::open<CRMHouseResourceListView, QStringList>);
}

}  // namespace velmora
