#pragma once

#include "crm/CRMCustomerEvents.h"
#include "mvc/BeanBase.h"

namespace velmora {

struct CRMCardChange {
  QString oldTel;  // under which it is stored
  CRMCustomerCardVO data;

  bool operator==(const CRMCardChange&) const = default;
};

namespace CRMCustomerEvents {
// These two answer the card as it is stored.
inline constexpr Request<CRMCustomerCardVO, CardPtr> INSERT_NEW_CUSTOMER_INTO_SQL{"insert_new_customer_into_sql"};
inline constexpr Request<CRMCardChange, CardPtr> UPDATE_CUSTOMER_INFO_SQL{"update_customer_info_sql"};
// Carries its number.
inline constexpr Request<QString> DEL_CUSTOMER_INFO_FROM_SQL{"del_customer_info_from_sql"};
}  // namespace CRMCustomerEvents

// Stores, changes and deletes one card, and tells the lists of it.
class CRMCustomerDetailInfoViewModel : public AbstractLogicModel {
 public:
  CRMCustomerDetailInfoViewModel();

 private:
  template <class Asked, class Answered>
  void serveWrite(const Request<Asked, Answered>& request, Outcome<Answered> (*write)(const Asked&));
};

}  // namespace velmora
