#pragma once

#include "events/ChatEvent.h"
#include "events/SessionEvents.h"
#include "mvc/Request.h"

// Events and requests that only the features of the chat use. Those that other modules use too are in events/.
namespace velmora {

struct ChatPostDataVO;
class MsgLinkClickEvent;
struct SendMessageData;
enum class Unsent : int;

namespace IMEvent {
// Carries the tap on a phone number in a message, or on a picture that is not on the device yet.
inline constexpr Event<std::shared_ptr<MsgLinkClickEvent>> MSG_LINK_CLICK{"msg_link_click"};
}  // namespace IMEvent

namespace ChatEvent {
using IMEvent::MSG_LINK_CLICK;
using IMEvent::START_LISTENER_AND_CHECK_DATA;
// Carries the id of a message that the partner has read, and the partner's uid.
inline constexpr Event<QString, QString> YIDU_MESSAGE{"yidu_message"};
// Carries the uid of the partner who is typing.
inline constexpr Event<QString> FRIEND_INPUT_STATE{"friend_input_state"};
inline constexpr Event<std::shared_ptr<SendMessageData>> MESSAGE_SEND_FAIL{"chat_message_send_fail"};
// Sent when a message was sent or has failed. Carries the partner's uid, the message's id, and which part of the
// message could not be sent. If a failed message arrives after all, the event is sent again, with the new result.
inline constexpr Event<QString, QString, Unsent> SEND_ENDED{"chat_send_ended"};
// Carries the post that the merchant has picked to send as a card.
inline constexpr Event<std::shared_ptr<ChatPostDataVO>> SEND_POSTS_MESSAGE{"send_posts_message"};
inline constexpr Event<> SHOW_CHAT_POST_LIST_VIEW{"show_chat_post_list_view"};
// Tells the chat window to remove a message of the merchant's, if it is there: it was refused, or is about to be shown
// at the end. Carries the partner's uid and the message's id.
inline constexpr Event<QString, QString> TAKEN_OUT{"chat_taken_out"};
}  // namespace ChatEvent

namespace ChatListEvent {

inline constexpr Request<> CHAT_WINDOW_CLOSE_BTN_CLICK{"chat_window_close_btn_click"};

}  // namespace ChatListEvent

}  // namespace velmora
