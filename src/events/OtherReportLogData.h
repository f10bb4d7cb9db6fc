#pragma once

namespace velmora {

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
