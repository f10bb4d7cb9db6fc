#pragma once

#include <functional>

#include "mvc/Event.h"

namespace velmora {

// The pages of the settings that only the settings open.
namespace IMEvent {
// Text, on confirm, on cancel.
inline constexpr Event<QString, std::function<void()>, std::function<void()>> SHOW_UPDATE_PROMPT_WINDOW{
    "show_updata_prompt_window"};
inline constexpr Event<> SHOW_SETTINGVIEW_IDENTITYSELECT{"show_settingview_identityselect"};
inline constexpr Event<> SHOW_SETTINGVIEW_MESSAGEREMINDER{"show_settingview_messageminder"};
inline constexpr Event<> SHOW_SETTINGVIEW_ABOUTUS{"show_settingview_aboutus"};
}  // namespace IMEvent

}  // namespace velmora
