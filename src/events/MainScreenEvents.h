#pragma once

#include "mvc/Event.h"

namespace velmora {

// The tabs of the main screen, and what it tells of itself.
namespace IMEvent {
inline constexpr Event<> SHOW_MAININTERFACE{"show_maininterface"};
// Tab, its sub-tab, back to the first screen before.
inline constexpr Event<QString, std::optional<int>, std::optional<bool>> SET_MAININTERFACE_TAB_INDEX{
    "set_maininterface_tab_index"};
// Tab, something new in it.
inline constexpr Event<QString, bool> SET_MAININTERFACE_TAB_FLAG{"set_maininterface_tab_flag"};
// Its tab.
inline constexpr Event<int> MAININTERFACE_ACTIVE{"maininterface_active"};
// Sub-tab.
inline constexpr Event<int> SHOW_MY_CLIENT_TAB{"show_my_client_tab"};
inline constexpr Event<> SHOW_DESK_TAB{"show_desk_tab"};
inline constexpr Event<> SHOW_ZP_DESK_TAB{"show_zp_desk_tab"};
inline constexpr Event<> SHOW_ZP_MANAGER_TAB{"show_zp_manager_tab"};
inline constexpr Event<> SHOW_SH_DESK_TAB{"show_sh_desk_tab"};
inline constexpr Event<> SHOW_SH_MANAGER_TAB{"show_sh_manager_tab"};
inline constexpr Event<> SHOW_CONTACT_BOOST_TAB{"showContactBoostTab"};
inline constexpr Event<> SHOW_SYSTEM_SETTING_VIEW{"show_system_setting_view"};
}  // namespace IMEvent

}  // namespace velmora
