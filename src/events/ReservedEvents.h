/*
 * Declares event constants that carry no data, each pairing a C++ name with a text. The constants
 * join the namespace IMEvent, which SessionEvents.h and SettingsEvents.h also extend, so where one
 * source file includes these headers together, defining a listed name a second time does not
 * compile. The compiler compares only the constants' names, not their texts, so a text must be
 * checked by hand before another event takes it. Because the constants are inline, the source
 * files that include this header share one object for each constant.
 */
#pragma once

#include "mvc/Event.h"

namespace velmora {

// Reserved names: nothing sends or receives these events now. Do not use one of the names for another event.
namespace IMEvent {
inline constexpr Event<> CHAT_SHOW_MESSAGE{"chat_show_message"};
inline constexpr Event<> FRIEND_INPUT{"friend_input"};
// The text is in upper case, unlike the lower-case texts around it, so a search for a taken text
// should ignore case.
inline constexpr Event<> FRIEND_QUERY_AND_UPDATE{"FRIEND_QUERY_AND_UPDATE"};
inline constexpr Event<> HIDE_LOGINING_VIEW{"hide_logining_view"};
inline constexpr Event<> IM_OFFLINE_EVENT{"im_offline_event"};
inline constexpr Event<> LOGIN_GET_IP{"login_get_ip"};
inline constexpr Event<> LOGIN_GET_ZHAOPIN{"login_get_zhaopin"};
inline constexpr Event<> LOGIN_IM_LOGIN_ERROR{"login_im_login_error"};
inline constexpr Event<> LOGIN_INIT_SQL{"login_init_sql"};
inline constexpr Event<> LOGIN_LOGIN_IM{"login_login_im"};
inline constexpr Event<> MY_CLIENT_TEST{"my_client_test"};
inline constexpr Event<> NEW_FOOTPRINT{"new_footprint"};
inline constexpr Event<> NEW_MESSAGE{"new_message"};
inline constexpr Event<> NEW_RECOMMEND{"new_recommend"};
inline constexpr Event<> NOTDISTURB_SETTING_CHANGE{"notdisturb_setting_change"};
inline constexpr Event<> ONGING_NOTIFICATION_CLOSE{"onging_notification_close"};
inline constexpr Event<> ONGING_NOTIFICATION_OPEN{"onging_notification_open"};
inline constexpr Event<> QUICK_CONNECT_FAIL{"quick_connect_fail"};
inline constexpr Event<> QUICK_CONNECT_SUCC{"quick_connect_succ"};
inline constexpr Event<> REFRESH_INTEGRITY_HOUSE_DATA{"refresh_integrity_house_data"};
inline constexpr Event<> SHOW_AREASELECT_VIEW{"show_areaselect_view"};
// Both the name and the text have SHENHUO here, while entries further down have SHENGHUO, so a
// search for one spelling misses the other.
inline constexpr Event<> SHOW_DESKVIEW_FOR_SHENHUO{"show_deskview_for_shenhuo"};
// This text and the next are in camel case, so they cannot be found by putting the constant's name
// in lower case.
inline constexpr Event<> SHOW_ESTATE_AUCTION_LOCATION_SELECT_VIEW{"showEstateAuctionLocationSelectView"};
inline constexpr Event<> SHOW_ESTATE_AUCTION_VIEW{"showEstateAuctionView"};
inline constexpr Event<> SHOW_IMDEMO_VIEW{"show_imdemo_view"};
inline constexpr Event<> SHOW_LOGINING_VIEW{"show_logining_view"};
inline constexpr Event<> SHOW_MAINVERTICALTAB_FOOTPRINTNEWSNUM{"show_mainverticaltab_footprintnewsnum"};
inline constexpr Event<> SHOW_MAINVERTICALTAB_MSGNEWSNUM{"show_mainverticaltab_msgnewsnum"};
inline constexpr Event<> SHOW_MAINVERTICALTAB_RECOMMENDNEWSNUM{"show_mainverticaltab_recommendnewsnum"};
inline constexpr Event<> SHOW_MAINVERTICALTAB_SYSTEMNEWSNUM{"show_mainverticaltab_systemnewsnum"};
inline constexpr Event<> SHOW_MAINVERTICALTAB_USERRECOMMENDNEWSNUM{"show_mainverticaltab_userrecommendnewsnum"};
inline constexpr Event<> SHOW_MAINVERTICALTAB_VELMORATEAMNEWSNUM{"show_mainverticaltab_velmorateamnewsnum"};
inline constexpr Event<> SHOW_POSTEXIT_CONFIRM_WINDOW{"show_postexit_confirm_window"};
inline constexpr Event<> SHOW_SEARCH_FRIEND_LIST{"show_search_friend_list"};
inline constexpr Event<> SHOW_SHARE_PANEL{"show_share_panel"};
inline constexpr Event<> SHOW_SHENGHUO_CUSTOMER_PROFILE_VIEW{"show_shenghuo_customer_profile_view"};
inline constexpr Event<> SHOW_SHENGHUO_INDUSTRY_LIST_SELECTOR{"show_shenghuo_industry_list_selector"};
inline constexpr Event<> SHOW_SHENGHUO_REGISTER_VIEW{"showShenghuoRegisterView"};
inline constexpr Event<> SHOW_STATUS_SELECT_WINDOW{"show_status_select_window"};
// This text and the next start with "updata", the two after them with "update"; search for the
// literal text.
inline constexpr Event<> UPDATE_FOOTPRINT_NUM{"updata_footprint_num"};
inline constexpr Event<> UPDATE_RECOMMEND_MUM{"updata_recommend_mum"};
inline constexpr Event<> UPDATE_RECOMMEND_STATE{"update_recommend_state"};
inline constexpr Event<> UPDATE_SYSTEM_MESSAGE_NUM{"update_system_message_num"};
}  // namespace IMEvent

}  // namespace velmora
