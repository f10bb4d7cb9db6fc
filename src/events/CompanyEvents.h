#pragma once

#include "mvc/Event.h"

namespace velmora {

// What the settings tab and the screens of a recruiter's company tell each other.

namespace ZPEvent {
// Kind of shop (-1 none), where it was opened (1 the settings tab).
inline constexpr Event<int, std::optional<int>> BATCH_SHOPINFO_VIEW_EVENT{"batch_shopinfo_view_event"};
}  // namespace ZPEvent

namespace ZPBatchEvent {
inline constexpr Event<> UPDATE_COMPANY_INFO{"update_company_info"};
}  // namespace ZPBatchEvent

namespace IMEvent {
// Company name.
inline constexpr Event<QString> SHOW_RECRUIT_CLIENT_OPTION_VIEW{"show_recruit_client_option_view"};
}  // namespace IMEvent

}  // namespace velmora
