#pragma once

namespace velmora {

// The keys of the usage reports that only the chat sends.
namespace ReportLogData {
inline constexpr char QUICK_ANSWER_BUTTON[] = "quick_answer_button";
inline constexpr char CAR_ADDFRIEND_CLICK[] = "car_addfriend_click";
inline constexpr char RECV_VOICE_MSG[] = "recv_voice_msg";
inline constexpr char PLAY_VOICE_MSG[] = "play_voice_msg";
inline constexpr char USE_CLIENT_FOOTPRINT[] = "use_client_footprint";
inline constexpr char USE_USER_RECOMMEND[] = "use_user_recommend";
inline constexpr char USE_VELMORA_TEAM[] = "use_velmora_team";
inline constexpr char RECEIVE_YONGHUTUIJIAN[] = "receive_yonghutuijian";
inline constexpr char USE_CLIENT_RECOMMEND[] = "use_client_recommend";
inline constexpr char USE_SYSTEMMSGVIEW[] = "use_systemmsgview";

// Messages of the Velmora team
inline constexpr char CLICK_VELMORATEAM_YJFK[] = "click_velmorateam_yjfk";
inline constexpr char CLICK_FUNCTION_INTRODUCTION[] = "click_function_introduction";
inline constexpr char CLICK_ACTIVITIES_AWARD[] = "click_activities_award";
inline constexpr char CLICK_FUNCTION_INTRODUCTION_REGISTRATION[] = "click_function_introduction_registration";
inline constexpr char CLICK_FUNCTION_INTRODUCTION_FOOTPRINT[] = "click_function_introduction_footprint";
inline constexpr char CLICK_FUNCTION_INTRODUCTION_RECOMMEND[] = "click_function_introduction_recommend";
inline constexpr char CLICK_ACTIVITIES_AWARD_INVITEFRIEND[] = "click_activities_award_invitefriend";
inline constexpr char CLICK_FUNCTION_INTRODUCTION_REGISTRATION_USE[] = "click_function_introduction_registration_use";
inline constexpr char CLICK_FUNCTION_INTRODUCTION_FOOTPRINT_USE[] = "click_function_introduction_footprint_use";
inline constexpr char CLICK_FUNCTION_INTRODUCTION_RECOMMEND_USE[] = "click_function_introduction_recommend_use";

// Contacts and friends
inline constexpr char USE_RECENTVIEW[] = "use_recentview";
inline constexpr char USE_FRIENDVIEW[] = "use_friendview";
inline constexpr char USE_RECENT_FRIEND_VIEW[] = "use_recent_friend_view";
inline constexpr char FRDLISTVIEW_ADDCLICK[] = "frdlistview_addclick";
inline constexpr char SHOW_SYSTEM_MESSAGE_BY_CLICK_ITEM[] = "show_system_message_by_item";

// The image assistant, which sends pictures to the merchant's own computer
inline constexpr char USE_IMG_ASSISTANT[] = "use_img_assistant";
inline constexpr char IMG_ASSISTANT_CAMERA[] = "img_assistant_camera";
inline constexpr char IMG_ASSISTANT_ALBUM[] = "img_assistant_album";

// Visitors to the merchant's posts, and customers whom the site has recommended or selected
inline constexpr char RECV_RECOMMEND[] = "recommend";
inline constexpr char RECV_FOOTPRINT[] = "recv_footprint";
inline constexpr char ZHINENGTUIJIAN_TUIJIAN[] = "zhinengtuijian_tuijian";
inline constexpr char CLICK_YONGHUTUIJIAN_EDIT[] = "click_yonghutuijian_edit";
inline constexpr char CLICK_ZHINENGTUIJIAN_EDIT[] = "click_zhinengtuijian_edit";
inline constexpr char CLICK_FANGKEZUJI_EDIT[] = "click_fangkezuji_edit";
inline constexpr char CLICK_RECOMMEND_VIEW[] = "click_recommend_view";
}  // namespace ReportLogData

// The keys of the usage reports about house-requirement orders. Each report carries the order's id as "orderid".
namespace OtherReportLogData {

inline constexpr char DJJ_REQUIRENT_VIEW[] = "djj_requirent_view";
inline constexpr char DJJ_REQUIRENT_REPLY[] = "djj_requirent_reply";
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE[] = "djj_requirent_reply_house";
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT[] = "djj_requirent_reply_house_discount";
inline constexpr char DJJ_REQUIRENT_REPLY_SUCCESS[] = "djj_requirent_reply_success";
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE_SUCCESS[] = "djj_requirent_reply_house_success";
// This report also carries the discount, as "discount".
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT_SUCCESS[] = "djj_requirent_reply_house_discount_success";
inline constexpr char DJJ_RECEIVE_USER_REPLY[] = "djj_recv_user_reply";

}  // namespace OtherReportLogData

}  // namespace velmora
