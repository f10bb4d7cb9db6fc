#pragma once

#include "crm/CRMCustomerEvents.h"
#include "mvc/BeanBase.h"

namespace velmora {

namespace CRMCustomerEvents {
// Creates customer cards for the contacts that have none; fails if the customer book is full already. Returns a message
// with the number of new cards and, if the book is full now, a note about that. The message is empty if there is
// neither.
inline constexpr Request<CRMContacts, QString> BATCH_IMPORT_TO_CUSTOMER{"batch_import_to_customer"};
}  // namespace CRMCustomerEvents

// Creates cards for the contacts that have none.
class CRMBatchToCustomerFromMailListModel : public AbstractLogicModel {
 public:
  CRMBatchToCustomerFromMailListModel();

 private:
  Outcome<QString> importContacts(const CRMContacts& contacts);
};

}  // namespace velmora
