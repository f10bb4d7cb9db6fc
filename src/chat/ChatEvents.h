#pragma once

#include "events/ChatEvent.h"
#include "events/ChatListEvent.h"

// What the parts of the chat tell and ask each other. What other rooms hear or send too stands in events/.
namespace velmora {

struct ChatPostDataVO;
struct SendMessageData;
enum class Unsent : int;

namespace ChatEvent {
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
}  // namespace ChatEvent

namespace ChatListEvent {

// --- Requests to the chat

inline constexpr Request<> CHAT_WINDOW_CLOSE_BTN_CLICK{"chat_window_close_btn_click"};

// A name that is no Request yet cannot be sent: it gets its types with the model that serves it.

// --- Requests to the visitor footprints

inline constexpr EventName INIT_FANGKEZUJI_LIST_DATA{"init_fangKeZuJi_list_data"};
inline constexpr EventName CLICK_FANGKEZUJI_LIST{"click_fangKeZuJi_list"};
inline constexpr EventName CLICK_FANGKEZUJI_HELP{"click_fangKeZuJi_help"};
inline constexpr EventName CLOSE_FANGKEZUJI_LIST_VIEW{"close_fangKeZuJi_list_view"};
inline constexpr EventName DELETE_ZUJI_INFO{"delete_zuji_info"};

// --- Requests to the selected customers

inline constexpr EventName INIT_YONGHUTUIJIAN_LIST_DATA{"init_yongHuTuiJian_list_data"};
inline constexpr EventName CLICK_YONGHUTUIJIAN_LIST{"click_yonghutuijian_list"};
inline constexpr EventName CLOSE_YONGHUTUIJIAN_LIST_VIEW{"close_yongHuTuiJian_list_view"};

// --- Requests to the recommended customers and the details of one

inline constexpr EventName INIT_ZHINENGTUIJIAN_LIST_DATA{"init_zhiNengTuiJian_list_data"};
inline constexpr EventName CLICK_ZHINENGTUIJIAN_LIST{"click_zhinengtuijian_list"};
inline constexpr EventName CLICK_ZHINENGTUIJIAN_SET{"click_zhinengtuijian_set"};
inline constexpr EventName CLICK_ZHINENGTUIJIAN_HELP{"click_zhinengtuijian_help"};
inline constexpr EventName CLOSE_ZHINENGTUIJIAN_LIST_VIEW{"close_zhiNengTuiJian_list_view"};
inline constexpr EventName GET_ZHINENGTUIJIAN_PEIZHI{"get_zhiNengTuiJian_peizhi"};
inline constexpr EventName CHECK_ZNTJ_GUIDE_STATE{"check_zntj_guide_state"};
inline constexpr EventName DELETE_ZNTJ_INFO{"delete_zntj_info"};
inline constexpr EventName GET_QRNVIP_POST_LIST{"get_qrnvip_post_list"};
inline constexpr EventName GET_VIP_POST_LIST{"get_vip_post_list"};
inline constexpr EventName GET_POST_LIST{"get_post_list"};
inline constexpr EventName SEND_RECOMMEND{"send_recommend"};
inline constexpr EventName UPDATE_RECOMMEND{"update_recommend"};
inline constexpr EventName GET_FRIEND_BY_UID{"get_friend_by_uid"};
inline constexpr EventName GET_USER_TYPE{"get_user_type"};
inline constexpr EventName ENTER_CHAT_VIEW{"enter_chat_view"};  // of all three lists

}  // namespace ChatListEvent

}  // namespace velmora
