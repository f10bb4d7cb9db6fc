#pragma once

#include "model/SystemMessage.h"
#include "mvc/Request.h"

namespace velmora {

struct FriendRequestAnswer {
  std::shared_ptr<SystemMessage> request;
  int ackVal = 0;  // a FriendAddAckVal
  QString reason = {};

  bool operator==(const FriendRequestAnswer&) const = default;
};

namespace SystemMessageEvent {
using MessageRequest = Request<std::shared_ptr<SystemMessage>>;

// Answers with all messages, and resets the number of new ones. Each message keeps its unread dot until it is opened.
inline constexpr ReadRequest<Nothing, std::shared_ptr<ListOf<SystemMessage>>> SEE_MESSAGES{"see_system_messages"};
inline constexpr MessageRequest OPEN_MESSAGE{"open_system_message"};
inline constexpr MessageRequest DELETE_MESSAGE{"delete_system_message"};
// Whether the user with this uid is among the merchant's contacts. Contacts in the group of strangers do not count.
inline constexpr ReadRequest<QString, bool> IS_FRIEND{"is_friend"};
// ANSWER_REQUEST answers a friend request, ADD_SENDER sends one to the sender of a message. After a success, the system
// message is deleted.
inline constexpr Change<FriendRequestAnswer> ANSWER_REQUEST{"answer_friend_request", "回复好友请求"};
inline constexpr MessageRequest ADD_SENDER{"add_system_message_sender"};

inline constexpr Event<std::shared_ptr<SystemMessage>> MESSAGE_DELETED{"system_message_deleted"};
}  // namespace SystemMessageEvent

namespace IMEvent {
inline constexpr Event<std::shared_ptr<SystemMessage>> SHOW_SYSTEM_MESSAGE_DETAIL{"show_system_message_detail"};
}  // namespace IMEvent

}  // namespace velmora
