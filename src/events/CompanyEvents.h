#pragma once

#include "mvc/Event.h"

namespace velmora {

// Events between the settings tab and the screens of a recruiter's company.

namespace ZPEvent {
// Opens the form in which a new recruiter enters their company, for example a restaurant. Carries the kind of company
// (a ZPShopType::code; -1 if the recruiter has not chosen one), and where the form is opened from (1: the settings tab;
// nullopt: the guide for new recruiters).
inline constexpr Event<int, std::optional<int>> BATCH_SHOPINFO_VIEW_EVENT{"batch_shopinfo_view_event"};
}  // namespace ZPEvent

namespace ZPBatchEvent {
inline constexpr Event<> UPDATE_COMPANY_INFO{"update_company_info"};
}  // namespace ZPBatchEvent

namespace IMEvent {
// Opens the form for a recruiter's company. Carries the company's name.
inline constexpr Event<QString> SHOW_RECRUIT_CLIENT_OPTION_VIEW{"show_recruit_client_option_view"};
}  // namespace IMEvent

}  // namespace velmora
