#pragma once

#include <any>

#include "events/IMEvent.h"

namespace velmora {

struct ChatPostDataVO;
struct ChatViewInfo;
struct FeaturesVO;
struct MsgItem;
struct SendMessageData;

// What the chat tells the other features over the bus, and what its window asks the chat model. What a request carries
// and is answered with stands in chat/talk/ChatRequests.h.
namespace ChatEvent {

// --- Broadcasts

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
using IMEvent::READ_MESSAGE;  // also the request that makes the model send it
using IMEvent::START_LISTENER_AND_CHECK_DATA;

// --- Requests of the chat window

inline constexpr EventName SEND_MESSAGE{"send_message"};
inline constexpr EventName SIMULATE_RECEVIE_MESSAGE{"simulate_recevie_message"};
inline constexpr EventName UPDATE_MESSAGE{"update_message"};
inline constexpr EventName GET_MESSAGE_TO_SHOW{"get_message_to_show"};
inline constexpr EventName GET_SQL_MESSAGES{"get_sql_messages"};
inline constexpr EventName GET_USERINFO{"chat_get_userinfo"};  // also of the message hub's screens
inline constexpr EventName GET_FAST_REPLY{"chat_get_fast_reply"};
inline constexpr EventName QUERY_FRIEND_TEMP_INFO{"chat_query_friend_temp_info"};
inline constexpr EventName SET_FRINED{"chat_set_frined"};
inline constexpr EventName REMOVE_UPDATA_TIMER{"remove_updata_timer"};
inline constexpr EventName ACTIVATE_STATE_CHANGE{"chat_activate_state_change"};
inline constexpr EventName VOICE_PLAYSOUND{"chat_voice_playsound"};
inline constexpr EventName STOP_VOICE_MSG{"chat_stop_voice_msg"};
inline constexpr EventName START_UPLOAD_VOICE{"chat_start_upload_voice"};
inline constexpr EventName START_DOWN_VOICE{"chat_start_down_voice"};
inline constexpr EventName PROCESS_HOUSE_REQUIREMENT{"process_house_requirement"};
inline constexpr EventName GET_FCDJJ_ORDER_INFO{"get_fcddj_order_info"};
inline constexpr EventName SHOW_TIP{"show_tip"};
inline constexpr EventName CHECK_QUICK_BUTTON_GUIDE_STATE{"check_quick_button_guide_state"};
inline constexpr EventName CHECK_ZFDJJ_GUIDE_STATE{"check_zfdjj_guide_state"};
inline constexpr EventName CHECK_ZFDJJ_FIRSTTIMEADD_GUIDE_STATE{"check_zfdjj_firsttimeadd_guide_state"};
inline constexpr EventName CHECK_YUTJ_GUIDE_STATE{"check_yutj_guide_state"};

}  // namespace ChatEvent

}  // namespace velmora
