#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct CRMCustomerCardVO;

// The customer book.
namespace IMEvent {
// "add_new" or "show_detail".
inline constexpr Event<std::shared_ptr<CRMCustomerCardVO>, QString> SHOW_CUSTOMER_DETAIL_VIEW{
    "show_customer_detail_view"};
inline constexpr Event<> UPDATE_CRM_CUSTOMERCARD_DATA{"update_crm_customercard_data"};
}  // namespace IMEvent

}  // namespace velmora
