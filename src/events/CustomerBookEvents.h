#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct CRMCustomerCardVO;

// Events of the customer book, in which a merchant keeps a card for each customer.
namespace IMEvent {
// Opens a customer's card. The text is "add_new" for a new card or "show_detail" for a stored one.
inline constexpr Event<std::shared_ptr<CRMCustomerCardVO>, QString> SHOW_CUSTOMER_DETAIL_VIEW{
    "show_customer_detail_view"};
inline constexpr Event<> UPDATE_CRM_CUSTOMERCARD_DATA{"update_crm_customercard_data"};
}  // namespace IMEvent

}  // namespace velmora
