#pragma once

#include "mvc/Event.h"

namespace velmora {

// Events by which other modules open the settings' screens and learn of changed settings.
namespace IMEvent {
inline constexpr Event<> SHOW_TIAOKUAN_VIEW{"show_tiaokuan_view"};
// Opens the editor for quick replies. Carries where it is opened from: 0 the settings, 1 a chat.
inline constexpr Event<std::optional<int>> SHOW_SETTINGVIEW_FASTREPLY{"show_settingview_fastreply"};
inline constexpr Event<> FASTREPLY_SETTING_CHANGE{"fastreply_setting_change"};
inline constexpr Event<> FAST_REPLY_CHANGED{"fast_reply_changed"};
inline constexpr Event<> SHOW_SETTINGVIEW_FEEDBACK{"show_settingview_feedback"};
inline constexpr Event<> SHOW_INVITE_VIEW{"show_invite_view"};
inline constexpr Event<> SHOW_RECOMMEND_SETTING_VIEW{"show_recommend_setting_view"};
}  // namespace IMEvent

}  // namespace velmora
