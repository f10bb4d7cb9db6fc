#pragma once

#include <QtCore/QJsonObject>
#include <functional>
#include <memory>
#include <vector>

#include "mvc/Event.h"
#include "mvc/HandleToken.h"

namespace velmora {

struct CRMCustomerCardVO;
struct CheckListRenderLabelAndSelectedVo;
struct ClientRecommendListData;
struct DictInfo;
class Friend;
struct HousePostLstData;
class MsgLinkClickEvent;
struct PostLstData;
struct PublicationTypeData;
struct PublishData;
struct PublishedPost;
struct RechargeInfoVO;
struct RecommendState;
struct ShareDataVo;
struct SystemMessage;
class UserInfo;
struct UserLoginPanelData;
struct VipBrokerData;

// The events that the core and the trades send each other over the bus, and what each carries. A few of the names are
// requests, or name the main screen's tabs.
namespace IMEvent {

// --- Login, guide and main screen

inline constexpr Event<> LOGIN_FAIL{"login_fail"};
// Category, its name, city, as a member, draft.
inline constexpr Event<std::shared_ptr<PublicationTypeData>, QString, int, bool,
                       std::optional<std::shared_ptr<PublishData>>>
    SHOW_ENTIRERENT_PUBLICATION_VIEW{"show_entire_rent_publiction_view"};
// The post, its category.
inline constexpr Event<std::shared_ptr<PublishedPost>, int> SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW{
    "show_entire_rent_publictionresult_view"};
inline constexpr Event<> SHOW_GUIDE_VIEW{"show_guide_view"};
// Motion.
inline constexpr Event<std::optional<QString>> SHOW_LOGIN_VIEW{"show_login_view"};
inline constexpr Event<> BACK_TO_LOGIN_VIEW{"back_to_login_view"};
inline constexpr Event<> HIDE_LOGIN_VIEW{"hide_login_view"};
inline constexpr Event<> SHOW_MAININTERFACE{"show_maininterface"};
// Tab, its sub-tab, back to the first screen before.
inline constexpr Event<QString, std::optional<int>, std::optional<bool>> SET_MAININTERFACE_TAB_INDEX{
    "set_maininterface_tab_index"};

// --- Main-screen tabs and desks

// Sub-tab.
inline constexpr Event<int> SHOW_MY_CLIENT_TAB{"show_my_client_tab"};
inline constexpr Event<> SHOW_LINKMAIN_TAB{"show_linkmain_tab"};
inline constexpr Event<> SHOW_RECENT_CONTACTS_TAB{"show_recent_contacts_tab"};
inline constexpr Event<> SHOW_DESK_TAB{"show_desk_tab"};
inline constexpr Event<> SHOW_BASE_DESK_TAB{"show_base_desk_tab"};
inline constexpr Event<> SHOW_ZP_DESK_TAB{"show_zp_desk_tab"};
inline constexpr Event<> SHOW_ZP_MANAGER_TAB{"show_zp_manager_tab"};
// Tab.
inline constexpr Event<int> INIT_DESK_TAB{"init_desk_tab"};
inline constexpr Event<> SHOW_SYSTEM_MESSAGE_TAB{"show_system_message_tab"};
// A SkipSubType.
inline constexpr Event<int> SHOW_COMMOM_TYPE{"show_commom_type"};

// --- Post lists, chat and small windows

// Category, tab (0), flag (true), post, kind of broker (1).
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>, std::optional<bool>,
                       std::optional<std::shared_ptr<PostLstData>>, std::optional<int>>
    SHOW_POST_LIST_VIEW{"show_post_list_view"};
// Category, tab.
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_VIPHOUSE_LIST_VIEW{
    "show_post_viphouse_list_view"};
// Category, tab.
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_ESFVIPHOUSE_LIST_VIEW{
    "show_post_esfviphouse_list_view"};
// Category, tab.
inline constexpr Event<std::shared_ptr<VipBrokerData>, std::optional<int>> SHOW_POST_ZFVIPHOUSE_LIST_VIEW{
    "show_post_zfviphouse_list_view"};
// The chat partner.
inline constexpr Event<std::shared_ptr<Friend>> SHOW_CHAT_VIEW{"show_chat_view"};
inline constexpr Event<> SHOW_ADD_FRIEND_VIEW{"show_add_friend_view"};
// Text, on confirm, on cancel.
inline constexpr Event<QString, std::function<void()>, std::function<void()>> SHOW_UPDATE_PROMPT_WINDOW{
    "show_updata_prompt_window"};
// The tap.
inline constexpr Event<std::shared_ptr<MsgLinkClickEvent>> MSG_LINK_CLICK{"msg_link_click"};

// --- Login state, notifications, friends and exit

inline constexpr Event<> START_LISTENER_AND_CHECK_DATA{"start_listener_and_check_data"};
// A notice of the IM server has just come and cannot be stored (see NoticeKeeper). The server is then given no receipt
// for the page that it came with, and offers that page again later.
inline constexpr Event<> NOTICE_NOT_STORED{"notice_not_stored"};
inline constexpr Event<> START_LISTENER_NETWORK{"START_LISTENER_NETWORK"};
// Kind of notification, flag (true).
inline constexpr Event<int, std::optional<bool>> CANCEL_NOTIFICATION{"cancel_notification"};
inline constexpr Event<std::shared_ptr<SystemMessage>> SHOW_SYSTEM_MESSAGE_DETAIL{"show_system_message_detail"};
// The new contact, flag.
inline constexpr Event<std::shared_ptr<Friend>, std::optional<bool>> ADD_FRIEND{"add_friend"};
// Uid.
inline constexpr Event<QString> ADD_FRIEND_BY_UID{"add_friend_by_uid"};
// A UserInfo::Presence.
inline constexpr Event<int> USER_STATUS_CHANGE{"user_status_change"};
inline constexpr Event<> CLOSE_APP{"close_app"};
inline constexpr Event<> CLOSE_APP_ACTION{"CLOSE_APP_ACTION"};
inline constexpr Event<> SHOW_SYSTEM_SETTING_VIEW{"show_system_setting_view"};
inline constexpr Event<> CHANGE_USER{"change_user"};
// His screens wait below the login form, with what he has typed.
inline constexpr Event<> LOG_OUT_AND_WAIT{"log_out_and_wait"};
inline constexpr Event<> CHANGE_INDUSTRY_AND_LOGIN{"change_industry_and_login"};
// Whose messages were read.
inline constexpr Event<std::shared_ptr<Friend>> READ_MESSAGE{"read_message"};
inline constexpr Event<> SHOW_TIAOKUAN_VIEW{"show_tiaokuan_view"};
// Hears whether to go on.
inline constexpr Event<std::function<void(bool)>> CHECK_NETWORK{"check_network"};

// --- Quick replies and recommendations

// 0 opened from the settings, 1 from a chat.
inline constexpr Event<std::optional<int>> SHOW_SETTINGVIEW_FASTREPLY{"show_settingview_fastreply"};
inline constexpr Event<> FASTREPLY_SETTING_CHANGE{"fastreply_setting_change"};
inline constexpr Event<std::shared_ptr<ClientRecommendListData>> SHOW_INTEGRITY_HOUSE_VIEW{"show_integrity_house_view"};

// --- Desk tools, posting, real estate and settings screens

// Where it was opened.
inline constexpr Event<std::optional<int>> ENTER_IMAGEASSISTANT_VIEW{"enter_imageassistant_view"};
inline constexpr Event<> ENTER_MORTGAGECALCULATOR_VIEW{"enter_mortgagecalculator_view"};
inline constexpr Event<> ENTER_TAXCALCULATOR_VIEW{"enter_taxcalculator_view"};
inline constexpr Event<> SHOW_CONTACT_BOOST_TAB{"showContactBoostTab"};
// As a member, dictionary key of the categories.
inline constexpr Event<bool, QString> ENTER_PUBLICATIONTYPE_VIEW{"enterPublicActionTypeView"};
// Dictionary key, category, as a member.
inline constexpr Event<QString, std::shared_ptr<PublicationTypeData>, bool> ENTER_CHOOSE_CITY_VIEW{
    "enterChooseCityView"};
// Hears the places nearby.
inline constexpr Event<std::function<void(const std::vector<std::shared_ptr<DictInfo>>&)>> GET_NEAR_DIC_START{
    "getNearDicStart"};
// Listing, category.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>> REFRESH_ESTATE_DETAIL_VIEW{
    "refreshEstateDetailView"};
// Listing, category.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>> SHOW_ESTATE_DETAIL_VIEW{
    "showEstateDetailView"};
// Listing or bid, category.
inline constexpr Event<std::shared_ptr<HousePostLstData>, std::shared_ptr<VipBrokerData>>
    SHOW_ESTATE_AUCTION_STAGE_VIEW{"showEstateAuctionStageView"};
// Hears the chosen community, city.
inline constexpr Event<std::function<void(const QString&)>, int> SHOW_POST_AREASELECT_WINDOW{
    "show_post_areaselect_window"};
// Called when it closes, what can be chosen.
inline constexpr Event<std::function<void()>, std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>>>
    SHOW_POST_HOUSE_FURNITURE_WINDOW{"show_post_house_furniture_window"};
inline constexpr Event<> SHOW_SETTINGVIEW_IDENTITYSELECT{"show_settingview_identityselect"};
// Company name.
inline constexpr Event<QString> SHOW_RECRUIT_CLIENT_OPTION_VIEW{"show_recruit_client_option_view"};
inline constexpr Event<> SHOW_SETTINGVIEW_MESSAGEREMINDER{"show_settingview_messageminder"};
inline constexpr Event<> SHOW_SETTINGVIEW_ABOUTUS{"show_settingview_aboutus"};
inline constexpr Event<> SHOW_SETTINGVIEW_FEEDBACK{"show_settingview_feedback"};
inline constexpr Event<> SHOW_INVITE_VIEW{"show_invite_view"};
// Listing, kind of change.
inline constexpr Event<std::shared_ptr<HousePostLstData>, QString> POST_STATUS_CHANGE_SUCCESS{
    "post_status_change_success"};
inline constexpr Event<> SHOW_RECOMMEND_SETTING_VIEW{"show_recommend_setting_view"};
inline constexpr Event<> RECOMMEND_SETTING_SUCCESS{"recommend_setting_success"};
inline constexpr Event<std::shared_ptr<RecommendState>> RECOMMEND_INFO_UPDATE_COMPLETE{
    "RECOMMEND_INFO_UPDATE_COMPLETE"};

// --- Used cars and customer book

// Category, its name, city, as a member, draft.
inline constexpr Event<int, QString, int, bool, std::optional<std::shared_ptr<PublishData>>> SHOW_CAR_POST_VIEW{
    "show_car_post_view"};
// Post id.
inline constexpr Event<QString> SHOW_CAR_UPDATE_VIEW{"show_car_update_view"};
// "add_new" or "show_detail".
inline constexpr Event<std::shared_ptr<CRMCustomerCardVO>, QString> SHOW_CUSTOMER_DETAIL_VIEW{
    "show_customer_detail_view"};
// Post id, its new title.
inline constexpr Event<QString, QString> UPDATE_CAR_POST_VIEW{"update_car_post_view"};
inline constexpr Event<> SHOW_CAR_QUICK_BUSINESS_LIST{"show_car_quick_business_list"};
// 1 wanted, 2 for sale.
inline constexpr Event<std::optional<int>> SHOW_CAR_MY_QUICK_BUSINESS_LIST{"show_car_my_quick_business_list"};
inline constexpr Event<> SHOW_COLLECT_CAR_VIEW{"show_collect_car_view"};
inline constexpr Event<> UPDATE_CRM_CUSTOMERCARD_DATA{"update_crm_customercard_data"};

// --- Main screen and side menu

inline constexpr ReadRequest<Nothing, std::shared_ptr<UserInfo>> GET_MAINTAB_USERNAME{"get_maintab_username"};
// The entry that was tapped.
inline constexpr Request<quint32> GET_MAINTAB_MENUINDEX{"get_maintab_menuindex"};
// Hears whether the main screen is in front, and its tab.
inline constexpr Event<std::function<void(bool, int)>> QUERT_MAININTERFACE_STATE{"quert_maininterface_state"};
// Class of the guide panel.
inline constexpr Event<QString> SHOW_DESK_VIEW_GUIDE{"show_desk_view_guide"};
// Tab, something new in it.
inline constexpr Event<QString, bool> SET_MAININTERFACE_TAB_FLAG{"set_maininterface_tab_flag"};
// Its tab.
inline constexpr Event<int> MAININTERFACE_ACTIVE{"maininterface_active"};
inline constexpr Event<> FAST_REPLY_CHANGED{"fast_reply_changed"};

// --- Login sequence and post-login loading

// Thousands of friends over a slow line take their time.
inline constexpr ReadRequest<Nothing, Nothing> LOGIN_GET_CONTACTS{"login_get_contacts", 1'800'000};
// After a reconnection.
inline constexpr Event<std::shared_ptr<UserLoginPanelData>, bool> LOGIN_SET_DATA{"login_set_data"};
inline constexpr Event<> LOGIN_RECONNECT{"login_reconnect"};
inline constexpr Event<> LOGIN_SUCC_COMPLETE{"login_succ_complete"};
// As a reconnection.
inline constexpr Event<std::shared_ptr<UserLoginPanelData>, std::optional<bool>> LOGIN_START_LOGIN{"login_start_login"};

// --- Life-service tabs, pay, push and sharing

inline constexpr Event<> SHOW_SH_DESK_TAB{"show_sh_desk_tab"};
inline constexpr Event<> SHOW_SH_MANAGER_TAB{"show_sh_manager_tab"};
inline constexpr Event<std::shared_ptr<RechargeInfoVO>> RECHARGE_RESULT_CALLBACK{"recharge_result_callback"};
// Origin, kind of message.
inline constexpr Event<QString, QString> MIPUSH_CLICK{"mipush_click"};
inline constexpr Event<std::shared_ptr<ShareDataVo>> SHARE_TO_APP{"share_to_app"};

// --- Reserved: nobody sends or hears these

inline constexpr Event<> CHAT_SHOW_MESSAGE{"chat_show_message"};
inline constexpr Event<> FRIEND_INPUT{"friend_input"};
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
inline constexpr Event<> SHOW_DESKVIEW_FOR_SHENHUO{"show_deskview_for_shenhuo"};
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
inline constexpr Event<> UPDATE_FOOTPRINT_NUM{"updata_footprint_num"};
inline constexpr Event<> UPDATE_RECOMMEND_MUM{"updata_recommend_mum"};
inline constexpr Event<> UPDATE_RECOMMEND_STATE{"update_recommend_state"};
inline constexpr Event<> UPDATE_SYSTEM_MESSAGE_NUM{"update_system_message_num"};

}  // namespace IMEvent

namespace VelmoraTeamEvent {
// A notice of the product's team, as the server wrote it.
inline constexpr Event<QJsonObject> ADD_VELMORATEAM_MSG{"add_velmorateam_msg"};
}  // namespace VelmoraTeamEvent

}  // namespace velmora
