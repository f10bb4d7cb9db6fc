#pragma once

#include "events/ChatEvent.h"
#include "events/SessionEvents.h"
#include "mvc/Request.h"

// What the parts of the chat tell and ask each other. What other modules hear or send too stands in events/.
namespace velmora {

struct ChatPostDataVO;
class MsgLinkClickEvent;
struct SendMessageData;
enum class Unsent : int;

namespace IMEvent {
// The tap.
inline constexpr Event<std::shared_ptr<MsgLinkClickEvent>> MSG_LINK_CLICK{"msg_link_click"};
}  // namespace IMEvent

namespace ChatEvent {
using IMEvent::MSG_LINK_CLICK;
using IMEvent::START_LISTENER_AND_CHECK_DATA;
// Id of a message that the partner has read, uid of the partner.
inline constexpr Event<QString, QString> YIDU_MESSAGE{"yidu_message"};
// Uid of whoever is typing.
inline constexpr Event<QString> FRIEND_INPUT_STATE{"friend_input_state"};
inline constexpr Event<std::shared_ptr<SendMessageData>> MESSAGE_SEND_FAIL{"chat_message_send_fail"};
// Uid of the partner, id of the user's message, what of it did not get through.
inline constexpr Event<QString, QString, Unsent> SEND_ENDED{"chat_send_ended"};
// The post that was picked for a card.
inline constexpr Event<std::shared_ptr<ChatPostDataVO>> SEND_POSTS_MESSAGE{"send_posts_message"};
inline constexpr Event<> SHOW_CHAT_POST_LIST_VIEW{"show_chat_post_list_view"};
// Uid of the partner, id of a message of the user's that leaves its place: it is sent again and stands below from now
// on, or its text is back in the field.
inline constexpr Event<QString, QString> TAKEN_OUT{"chat_taken_out"};
}  // namespace ChatEvent

namespace ChatListEvent {

// --- Requests to the chat

inline constexpr Request<> CHAT_WINDOW_CLOSE_BTN_CLICK{"chat_window_close_btn_click"};

}  // namespace ChatListEvent

}  // namespace velmora
