#pragma once

#include "crm/CRMCustomerEvents.h"
#include "mvc/BeanBase.h"

namespace velmora {

struct CRMCardChange {
  QString oldTel;  // the number under which the card is stored
  CRMCustomerCardVO data;

  bool operator==(const CRMCardChange&) const = default;
};

namespace CRMCustomerEvents {
// Both return the stored card.
inline constexpr Request<CRMCustomerCardVO, CardPtr> INSERT_NEW_CUSTOMER_INTO_SQL{"insert_new_customer_into_sql"};
inline constexpr Request<CRMCardChange, CardPtr> UPDATE_CUSTOMER_INFO_SQL{"update_customer_info_sql"};
// Carries the card's telephone number.
inline constexpr Request<QString> DEL_CUSTOMER_INFO_FROM_SQL{"del_customer_info_from_sql"};
}  // namespace CRMCustomerEvents

// Stores, changes and deletes single cards, and then makes the lists of cards update.
class CRMCustomerDetailInfoViewModel : public AbstractLogicModel {
 public:
  CRMCustomerDetailInfoViewModel();

 private:
  template <class Asked, class Answered>
  void serveWrite(const Request<Asked, Answered>& request, Outcome<Answered> (*write)(const Asked&));
};

}  // namespace velmora
