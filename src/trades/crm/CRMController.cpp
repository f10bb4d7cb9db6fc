/*
 * Routes each request by its event type to one of three shared models; a type not listed here
 * falls through to the base class.
 */
#include "crm/CRMController.h"

#include "crm/CRMCustomerEvents.h"

namespace velmora {

void CRMController::req(const HandleTokenPtr& token) {
  using namespace CRMCustomerEvents;
  const QString& type = token->eventType;
  if (type == GET_CUSTOMERS_DATA) return token->req(customerListViewModel);
  if (type == GET_CONTACTS_DATA || type == GET_CALLRECORDS_DATA) return token->req(crmContactDataModel);
  if (type == CALL_CRM_TELPHONE || type == SMS_CRM_TELPHONE || type == SEND_SMS_CRM_TELPHONE)
    return token->req(crmReportModel);
  ScreenController::req(token);
}

}  // namespace velmora
