#pragma once

#include "events/ChatListEvent.h"

namespace velmora {

class Friend;

// Requests to the model of the message list. Those that other modules send, too, are in events/ChatListEvent.h and
// model/MessageFeed.h.
namespace ChatListEvent {
// Rebuilds the rows. Answers whether one of them shows a customer's house-requirement order.
inline constexpr ReadRequest<Nothing, bool> INIT_LIST_DATA{"init_list_data"};
inline constexpr ReadRequest<Nothing, std::shared_ptr<ListOf<Friend>>> GET_FRIEND_LIST_DATA{"get_friend_list_data"};
// Asks whether to show the guide now: a picture that explains house-requirement orders, in which customers ask
// merchants to offer a home. The answer is true only once for each merchant.
inline constexpr Request<Nothing, bool> SHOW_GUIDE_HAVE_FINDHOUSE_MSG{"show_guide_have_findhouse_msg"};
inline constexpr Request<NewMessageNotice> TAKE_NEW_MESSAGE{RECEIVE_NEW_MESSAGE.text};
inline constexpr RowRequest OPEN_CHAT_VIEW_FROM_LIST{"open_chat_view_from_list"};
inline constexpr Request<> ADD_FRIEND{"add_friend"};
}  // namespace ChatListEvent

}  // namespace velmora
