#pragma once

#include <functional>
#include <memory>

#include "mvc/Request.h"

namespace velmora {

class UserInfo;

// What the guide, the login form and the main screen tell each other.
namespace IMEvent {
inline constexpr Event<> LOGIN_FAIL{"login_fail"};
inline constexpr Event<> SHOW_GUIDE_VIEW{"show_guide_view"};
// Motion.
inline constexpr Event<std::optional<QString>> SHOW_LOGIN_VIEW{"show_login_view"};
inline constexpr Event<> BACK_TO_LOGIN_VIEW{"back_to_login_view"};
inline constexpr Event<> SHOW_BASE_DESK_TAB{"show_base_desk_tab"};
// Tab.
inline constexpr Event<int> INIT_DESK_TAB{"init_desk_tab"};
inline constexpr Event<> START_LISTENER_NETWORK{"START_LISTENER_NETWORK"};
// Hears whether to go on.
inline constexpr Event<std::function<void(bool)>> CHECK_NETWORK{"check_network"};
inline constexpr Event<> SHOW_COLLECT_CAR_VIEW{"show_collect_car_view"};
inline constexpr ReadRequest<Nothing, std::shared_ptr<UserInfo>> GET_MAINTAB_USERNAME{"get_maintab_username"};
// The entry that was tapped.
inline constexpr Request<quint32> GET_MAINTAB_MENUINDEX{"get_maintab_menuindex"};
// Class of the guide panel.
inline constexpr Event<QString> SHOW_DESK_VIEW_GUIDE{"show_desk_view_guide"};
// Thousands of friends over a slow line take their time.
inline constexpr ReadRequest<Nothing, Nothing> LOGIN_GET_CONTACTS{"login_get_contacts", 1'800'000};
}  // namespace IMEvent

}  // namespace velmora
