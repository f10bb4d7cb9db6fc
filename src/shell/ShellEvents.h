#pragma once

#include <functional>
#include <memory>

#include "mvc/Request.h"

namespace velmora {

class UserInfo;

// The events between the guide, the login form and the main screen.
namespace IMEvent {
inline constexpr Event<> LOGIN_FAIL{"login_fail"};
inline constexpr Event<> SHOW_GUIDE_VIEW{"show_guide_view"};
// Logs in automatically, or shows the login form. Carries an animation (a MotionType), which has no effect.
inline constexpr Event<std::optional<QString>> SHOW_LOGIN_VIEW{"show_login_view"};
inline constexpr Event<> BACK_TO_LOGIN_VIEW{"back_to_login_view"};
inline constexpr Event<> SHOW_BASE_DESK_TAB{"show_base_desk_tab"};
// Asks for the desk to be reloaded. Carries the index of its tab; only 0, the first tab, has an effect.
inline constexpr Event<int> INIT_DESK_TAB{"init_desk_tab"};
inline constexpr Event<> START_LISTENER_NETWORK{"START_LISTENER_NETWORK"};
// Asks whether a login may go on. Carries the function that is called with the answer.
inline constexpr Event<std::function<void(bool)>> CHECK_NETWORK{"check_network"};
inline constexpr Event<> SHOW_COLLECT_CAR_VIEW{"show_collect_car_view"};
inline constexpr ReadRequest<Nothing, std::shared_ptr<UserInfo>> GET_MAINTAB_USERNAME{"get_maintab_username"};
// Carries the index of the menu entry that was tapped.
inline constexpr Request<quint32> GET_MAINTAB_MENUINDEX{"get_maintab_menuindex"};
// Carries the class name of the guide panel.
inline constexpr Event<QString> SHOW_DESK_VIEW_GUIDE{"show_desk_view_guide"};
// Times out after half an hour only, since thousands of friends over a slow connection take long.
inline constexpr ReadRequest<Nothing, Nothing> LOGIN_GET_CONTACTS{"login_get_contacts", 1'800'000};
}  // namespace IMEvent

}  // namespace velmora
