#pragma once

#include "events/ChatListEvent.h"

namespace velmora {

class Friend;

// What the message hub's own screens ask of its model.
namespace ChatListEvent {
// Builds the rows anew, and answers whether a customer's house-requirement order is among them.
inline constexpr ReadRequest<Nothing, bool> INIT_LIST_DATA{"init_list_data"};
inline constexpr ReadRequest<Nothing, std::shared_ptr<ListOf<Friend>>> GET_FRIEND_LIST_DATA{"get_friend_list_data"};
// Whether to show the guide now: yes once for each merchant.
inline constexpr Request<Nothing, bool> SHOW_GUIDE_HAVE_FINDHOUSE_MSG{"show_guide_have_findhouse_msg"};
inline constexpr Request<NewMessageNotice> TAKE_NEW_MESSAGE{RECEIVE_NEW_MESSAGE.text};
inline constexpr RowRequest OPEN_CHAT_VIEW_FROM_LIST{"open_chat_view_from_list"};
inline constexpr Request<> ADD_FRIEND{"add_friend"};
}  // namespace ChatListEvent

}  // namespace velmora
