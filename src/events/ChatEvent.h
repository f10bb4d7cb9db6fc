#pragma once

#include <any>

#include "events/IMEvent.h"

namespace velmora {

struct ChatPostDataVO;
struct ChatViewInfo;
struct FeaturesVO;
struct MsgItem;
struct SendMessageData;

// What the chat and the other features tell each other over the bus.
namespace ChatEvent {

// Opens the chat window.
inline constexpr Event<std::shared_ptr<ChatViewInfo>> SHOW_VIEW{"chat_show_view"};
// Partner, message, its id: for the open window of that partner.
inline constexpr Event<std::shared_ptr<Friend>, std::shared_ptr<MsgItem>, QString> SHOW_MESSAGE{"show_message"};
// Id of a message that the partner has read, uid of the partner.
inline constexpr Event<QString, QString> YIDU_MESSAGE{"yidu_message"};
// Uid of whoever is typing.
inline constexpr Event<QString> FRIEND_INPUT_STATE{"friend_input_state"};
inline constexpr Event<std::shared_ptr<SendMessageData>> MESSAGE_SEND_FAIL{"chat_message_send_fail"};
inline constexpr Event<std::shared_ptr<RechargeInfoVO>> RECHARGE_MESSAGE_REVICE{"recharge_message_revice"};
// The post that was picked for a card.
inline constexpr Event<std::shared_ptr<ChatPostDataVO>> SEND_POSTS_MESSAGE{"send_posts_message"};
inline constexpr Event<> SHOW_CHAT_POST_LIST_VIEW{"show_chat_post_list_view"};
inline constexpr Event<std::any> SHOW_FEATRUES_EVENT{"show_features_event"};
inline constexpr Event<std::shared_ptr<FeaturesVO>> SHOW_FEATRUES_DETAIL_EVENT{"show_features_detail_event"};
using IMEvent::MSG_LINK_CLICK;
using IMEvent::READ_MESSAGE;
using IMEvent::START_LISTENER_AND_CHECK_DATA;

}  // namespace ChatEvent

}  // namespace velmora
