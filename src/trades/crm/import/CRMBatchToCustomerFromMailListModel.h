#pragma once

#include "crm/CRMCustomerEvents.h"
#include "mvc/BeanBase.h"

namespace velmora {

namespace CRMCustomerEvents {
// Answers what the merchant is told, if anything.
inline constexpr Request<CRMContacts, QString> BATCH_IMPORT_TO_CUSTOMER{"batch_import_to_customer"};
}  // namespace CRMCustomerEvents

// Makes cards of the contacts that have none.
class CRMBatchToCustomerFromMailListModel : public AbstractLogicModel {
 public:
  CRMBatchToCustomerFromMailListModel();

 private:
  Outcome<QString> importContacts(const CRMContacts& contacts);
};

}  // namespace velmora
