#pragma once

#include <memory>

#include "mvc/Request.h"

namespace velmora {

template <class T>
class ListOf;
struct RecentMessageListVo;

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
inline constexpr Event<> SHOW_ZHINENGTUIJIAN_LIST_VIEW{"show_zhiNengTuiJian_list_view"};

// --- Requests to the recent messages

using RowRequest = Request<std::shared_ptr<RecentMessageListVo>>;
using RowsRequest = ReadRequest<Nothing, std::shared_ptr<ListOf<RecentMessageListVo>>>;

inline constexpr RowRequest TO_CHAT_VIEW_FROM_RECENT_MESSAGE{"to_chat_view_from_message"};
inline constexpr RowRequest DELETE_MODEL{"delete_model"};
// The rows themselves, for the desks of the trades.
inline constexpr RowsRequest INIT_ZHAOPIN_LIST_DATA{"init_zhaopin_list_data"};
inline constexpr RowsRequest DESK_CHAT_LIST_REQUEST{"DESK_CHAT_LIST_REQUEST"};

}  // namespace ChatListEvent

}  // namespace velmora
