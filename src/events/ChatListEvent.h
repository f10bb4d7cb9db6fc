#pragma once

#include <memory>

#include "mvc/Request.h"

namespace velmora {

template <class T>
class ListOf;
struct RecentMessageListVo;

// Says that a row in the list of recent messages has something new.
struct NewMessageNotice {
  int type;      // a RecentMessageType
  QString data;  // the chat partner's uid for a chat message, else empty
};

// Events between the list of recent messages and other screens, and requests to the models of that list.
namespace ChatListEvent {

// --- Broadcasts

// The message tab was selected.
inline constexpr Event<> SHOW_CHAT_LIST_VIEW{"show_chat_list_view"};
// Sent when a row has something new. Mostly this is a message, which is already stored. It can also be the changed name
// or presence of a contact.
inline constexpr Event<NewMessageNotice> RECEIVE_NEW_MESSAGE{"receive_new_message"};
// Sent after each RECEIVE_NEW_MESSAGE. Carries the current rows of the list.
inline constexpr Event<std::shared_ptr<ListOf<RecentMessageListVo>>> RECEIVE_ZP_NEW_MESSAGE{"receive_zp_new_message"};
// These three events carry a notice from the server, in XML. The notice is not stored yet: use a NoticeKeeper if it
// must not be lost. The notices are about:
// - new job applications
// - views of the recruiter's phone number, and downloads of résumés
// - comments on a life-service shop
inline constexpr Event<QString> RECEIVE_ZP_SYSTEM_MESSAGE{"receive_zp_system_message"};
inline constexpr Event<QString> RECEIVE_ZP_TEL_MESSAGE{"receive_zp_tel_message"};
inline constexpr Event<QString> LAST_COMMENT_PUSH_MSG{"last_comment_push_msg"};

inline constexpr Event<> SHOW_FANGKEZUJI_LIST_VIEW{"show_fangKeZuJi_list_view"};
inline constexpr Event<> SHOW_ZHINENGTUIJIAN_LIST_VIEW{"show_zhiNengTuiJian_list_view"};

// --- Requests to the model of the list of recent messages

using RowRequest = Request<std::shared_ptr<RecentMessageListVo>>;
using RowsRequest = ReadRequest<Nothing, std::shared_ptr<ListOf<RecentMessageListVo>>>;

inline constexpr RowRequest TO_CHAT_VIEW_FROM_RECENT_MESSAGE{"to_chat_view_from_message"};
inline constexpr RowRequest DELETE_MODEL{"delete_model"};
// Both answer with the list itself, not with a copy, so that the desks of the trades can follow its changes.
inline constexpr RowsRequest INIT_ZHAOPIN_LIST_DATA{"init_zhaopin_list_data"};
inline constexpr RowsRequest DESK_CHAT_LIST_REQUEST{"DESK_CHAT_LIST_REQUEST"};

}  // namespace ChatListEvent

}  // namespace velmora
