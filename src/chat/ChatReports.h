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
}  // namespace ReportLogData

// The keys of the usage reports about house-requirement orders. Each goes with the order's id as "orderid".
namespace OtherReportLogData {

inline constexpr char DJJ_REQUIRENT_VIEW[] = "djj_requirent_view";
inline constexpr char DJJ_REQUIRENT_REPLY[] = "djj_requirent_reply";
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE[] = "djj_requirent_reply_house";
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT[] = "djj_requirent_reply_house_discount";
inline constexpr char DJJ_REQUIRENT_REPLY_SUCCESS[] = "djj_requirent_reply_success";
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE_SUCCESS[] = "djj_requirent_reply_house_success";
// Also with the discount.
inline constexpr char DJJ_REQUIRENT_REPLY_HOUSE_DISCOUNT_SUCCESS[] = "djj_requirent_reply_house_discount_success";
inline constexpr char DJJ_RECEIVE_USER_REPLY[] = "djj_recv_user_reply";

}  // namespace OtherReportLogData

}  // namespace velmora
