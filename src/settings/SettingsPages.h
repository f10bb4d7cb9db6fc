#pragma once

#include <functional>

#include "mvc/Event.h"

namespace velmora {

// Events that open pages of the settings. No other module sends them.
namespace IMEvent {
// Asks whether to update the app. Carries the text, and the functions to call on confirm and on cancel. So far, only
// tests send this event.
inline constexpr Event<QString, std::function<void()>, std::function<void()>> SHOW_UPDATE_PROMPT_WINDOW{
    "show_updata_prompt_window"};
inline constexpr Event<> SHOW_SETTINGVIEW_IDENTITYSELECT{"show_settingview_identityselect"};
inline constexpr Event<> SHOW_SETTINGVIEW_MESSAGEREMINDER{"show_settingview_messageminder"};
inline constexpr Event<> SHOW_SETTINGVIEW_ABOUTUS{"show_settingview_aboutus"};
}  // namespace IMEvent

}  // namespace velmora
