#pragma once

#include <memory>

#include "mvc/Event.h"

namespace velmora {

struct UserLoginPanelData;

// Events about the login, the logout and the reconnection of a merchant.
namespace IMEvent {
inline constexpr Event<> START_LISTENER_AND_CHECK_DATA{"start_listener_and_check_data"};
inline constexpr Event<> CLOSE_APP{"close_app"};
inline constexpr Event<> CHANGE_USER{"change_user"};
inline constexpr Event<> CHANGE_INDUSTRY_AND_LOGIN{"change_industry_and_login"};
// Sent when a login has succeeded. Carries the data of the login, and whether the main screen was open already, as
// after a reconnection.
inline constexpr Event<std::shared_ptr<UserLoginPanelData>, bool> LOGIN_SET_DATA{"login_set_data"};
inline constexpr Event<> LOGIN_RECONNECT{"login_reconnect"};
inline constexpr Event<> LOGIN_SUCC_COMPLETE{"login_succ_complete"};
// Starts the login again after the connection was lost. Carries the login's data, and whether it is a reconnection:
// false if no contacts have been loaded yet.
inline constexpr Event<std::shared_ptr<UserLoginPanelData>, std::optional<bool>> LOGIN_START_LOGIN{"login_start_login"};
}  // namespace IMEvent

}  // namespace velmora
