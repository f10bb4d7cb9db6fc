#pragma once

#include <memory>

#include "mvc/Request.h"

namespace velmora {

class Friend;
template <class T>
class ListOf;
struct RecentMessageListVo;
struct ZNTJListData;

// Something new has come for a row of the recent messages.
struct NewMessageNotice {
  int type;      // a RecentMessageType
  QString data;  // the partner's uid for a chat message, else empty
};

// What the message hub and the screens around it tell each other over the bus, and what they ask the hub's models.
namespace ChatListEvent {

// --- Broadcasts

// The message tab was selected.
inline constexpr Event<> SHOW_CHAT_LIST_VIEW{"show_chat_list_view"};
// Sent once the new message is stored and counted.
inline constexpr Event<NewMessageNotice> RECEIVE_NEW_MESSAGE{"receive_new_message"};
// Follows each of them, with the rows as they are now.
inline constexpr Event<std::shared_ptr<ListOf<RecentMessageListVo>>> RECEIVE_ZP_NEW_MESSAGE{"receive_zp_new_message"};
// A push message for the recruitment messages or the life-service comments, in XML.
inline constexpr Event<QString> RECEIVE_ZP_SYSTEM_MESSAGE{"receive_zp_system_message"};
inline constexpr Event<QString> RECEIVE_ZP_TEL_MESSAGE{"receive_zp_tel_message"};
inline constexpr Event<QString> LAST_COMMENT_PUSH_MSG{"last_comment_push_msg"};

inline constexpr Event<> SHOW_FANGKEZUJI_LIST_VIEW{"show_fangKeZuJi_list_view"};
inline constexpr Event<> UPDATA_ZUJI_LIST_BY_CHAT_WINDOW{"updata_zuji_list_by_window"};
inline constexpr Event<> SHOW_ZHINENGTUIJIAN_LIST_VIEW{"show_zhiNengTuiJian_list_view"};
inline constexpr Event<std::shared_ptr<ZNTJListData>> SHOW_ZHINENGTUIJIAN_DETAILS_VIEW{
    "show_zhiNengTuiJian_details_view"};
inline constexpr Event<> REFRESH_ZNTJ_LIST{"refresh_zntj_list"};
inline constexpr Event<> UPDATA_ZHINENGTUIJIAN{"updata_zhinengtuijian"};
inline constexpr Event<> SHOW_YONGHUTUIJIAN_LIST_VIEW{"show_yongHuTuiJian_list_view"};
inline constexpr Event<> REFRESH_YHTJ_LIST{"refresh_yhtj_list"};

// --- Requests to the recent messages

using RowRequest = Request<std::shared_ptr<RecentMessageListVo>>;
using RowsRequest = ReadRequest<Nothing, std::shared_ptr<ListOf<RecentMessageListVo>>>;

// Builds the rows anew, and answers whether a customer's house-requirement order is among them.
inline constexpr ReadRequest<Nothing, bool> INIT_LIST_DATA{"init_list_data"};
inline constexpr ReadRequest<Nothing, std::shared_ptr<ListOf<Friend>>> GET_FRIEND_LIST_DATA{"get_friend_list_data"};
// Whether to show the guide now: yes once for each merchant.
inline constexpr Request<Nothing, bool> SHOW_GUIDE_HAVE_FINDHOUSE_MSG{"show_guide_have_findhouse_msg"};
inline constexpr Request<NewMessageNotice> TAKE_NEW_MESSAGE{RECEIVE_NEW_MESSAGE.text};
inline constexpr Request<> TO_VELMORATUANDUI{"to_velmoraTuanDui"};
inline constexpr Request<> TO_SYSTEM_MESSAGE{"to_system_message"};
inline constexpr Request<> TO_FANGKEZUJI{"to_fangKeZuJi"};
inline constexpr Request<> TO_ZHINENGTUIJIAN{"to_zhiNengTuiJian"};
inline constexpr Request<> TO_YONGHUTUIJIAN{"to_yongHuTuiJian"};
inline constexpr RowRequest TO_CHAT_VIEW_FROM_RECENT_MESSAGE{"to_chat_view_from_message"};
inline constexpr RowRequest OPEN_CHAT_VIEW_FROM_LIST{"open_chat_view_from_list"};
inline constexpr RowRequest DELETE_MODEL{"delete_model"};
inline constexpr Request<> ADD_FRIEND{"add_friend"};
// The rows themselves, for the desks of the trades.
inline constexpr RowsRequest INIT_ZHAOPIN_LIST_DATA{"init_zhaopin_list_data"};
inline constexpr RowsRequest DESK_CHAT_LIST_REQUEST{"DESK_CHAT_LIST_REQUEST"};

}  // namespace ChatListEvent

// The page of the product's team.
namespace TeamEvent {
inline constexpr Event<> SHOW_VELMORATEAM{" show_velmorateam"};  // with the blank
}

}  // namespace velmora
