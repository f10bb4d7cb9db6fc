#pragma once

#include "mvc/Event.h"

namespace velmora {

// Events that select a tab of the main screen, or that the main screen sends about its state.
namespace IMEvent {
inline constexpr Event<> SHOW_MAININTERFACE{"show_maininterface"};
// Selects the main screen's tab with this name, and closes all screens above the main screen. "myClientTab" opens a new
// screen instead if the second value is 2 (visitors) or 3 (recommended customers). For car dealers, it always does.
// Before a new screen opens, the others close only if the third value is true.
inline constexpr Event<QString, std::optional<int>, std::optional<bool>> SET_MAININTERFACE_TAB_INDEX{
    "set_maininterface_tab_index"};
// Sets or clears the mark for something new on a tab. Carries the tab's name and whether the mark is shown. The tab
// "message" keeps its mark while there are unread messages.
inline constexpr Event<QString, bool> SET_MAININTERFACE_TAB_FLAG{"set_maininterface_tab_flag"};
// Sent when the main screen comes to the front. Carries the index of the selected tab.
inline constexpr Event<int> MAININTERFACE_ACTIVE{"maininterface_active"};
// Updates one page of the customer tab, but does not select the tab. If the main screen has no such tab, opens the
// whole tab as a screen instead. Carries the page: 0 the phone's call log (on iOS its address book), 1 the customer
// cards.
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
