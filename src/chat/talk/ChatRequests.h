#pragma once

#include "chat/cards/Concession.h"
#include "chat/message/DJJData.h"
#include "chat/message/MsgItem.h"
#include "events/ChatEvent.h"
#include "imsocket/orders/OrdersItems.h"
#include "model/Chat.h"
#include "model/Friend.h"
#include "mvc/Request.h"
#include "sql/proxy/ChatFastReplyProxy.h"

namespace velmora {

class UserInfo;

struct SendMessageVo {
  QString type;  // a CHAT_TYPE of ChatTypeDatas
  QString content;
  std::shared_ptr<Friend> partner;
  std::shared_ptr<BaseChatVo> postsChatVo = {};
  std::shared_ptr<ImageUploadData> imageData = {};
  QString keptId = {};  // of words that the chat manager has kept until now
};

// A picture as it was chosen.
struct SendPictureVo {
  QString file;
  int mostPixels = 0;  // of either side
  std::shared_ptr<Friend> partner;
};

// A message that stays on this device, as if the partner, or the user, had written it.
struct SimulateMessageVo {
  bool isReceived = true;  // from the partner
  std::shared_ptr<Friend> partner;
  QString content;
  std::shared_ptr<BaseChatVo> uiyChatVo = {};
  qint64 time = 0;  // of what it tells, in milliseconds since 1970; 0 stands for now
};

struct MessageToShow {
  std::shared_ptr<Friend> partner;
  std::shared_ptr<MsgItem> msgItem;
  QString msgid;
};

// The chat with a partner has opened, perhaps from his visits.
struct FootprintsVo {
  std::shared_ptr<Friend> partner;
  std::optional<ChatViewInfo::Footprints> visits = {};
};

// A post of which a card is to be sent.
struct PostCardVo {
  std::shared_ptr<Friend> partner;
  QString postID;
  QString sendType;  // one of PostChatVo
  int concession = Concession::NOT_CHOSEN;
  QString words = {};               // they follow it, and do not go without it
  std::function<void()> then = {};  // once the server has it, also when the window has closed
  bool isByItself = false;          // nobody has asked for it
};

struct PlayVoiceVo {
  bool play = false;
  std::shared_ptr<MsgVoiceData> voiceData = {};
};

struct UploadVoiceVo {
  QString path;    // of the recording, below the data folder
  qint64 len = 0;  // ms
};

struct DownVoiceVo {
  QString mid;
  std::shared_ptr<MsgVoiceData> msgVoiceData;
  bool showError = false;
};

// What the chat window asks the chat model.
namespace ChatEvent {

// A message is sent until the server has it or the tries are used up.
inline constexpr int LONGEST_SENDING_MS = 300'000;

// Answered at once. A failure: it was not taken, and nothing is stored.
inline constexpr Request<std::shared_ptr<SendMessageVo>> SEND_MESSAGE{"send_message"};
// Answered once the server has the card, or has none.
inline constexpr Request<PostCardVo> SEND_POST_CARD{"chat_send_post_card", LONGEST_SENDING_MS};
// Answered once the picture is made small and its message is stored. That takes along what he has typed by then.
inline constexpr Request<SendPictureVo> SEND_PICTURE{"chat_send_picture", LONGEST_SENDING_MS};
inline constexpr Request<SimulateMessageVo> SIMULATE_RECEVIE_MESSAGE{"simulate_recevie_message"};
// Puts a note of each visited post into the conversation, unless it has one.
inline constexpr Request<FootprintsVo> SHOW_FOOTPRINTS{"chat_show_footprints"};
inline constexpr Request<std::shared_ptr<MessageToShow>> SHOW_TIP{"show_tip"};
// By its id. It is handed out once; null after that.
inline constexpr Request<QString, std::shared_ptr<MessageToShow>> GET_MESSAGE_TO_SHOW{"get_message_to_show"};
// Oldest first.
inline constexpr Request<std::shared_ptr<Friend>, std::vector<ChatMsgData>> GET_SQL_MESSAGES{"get_sql_messages"};
// The ids of all messages that wait for the server.
inline constexpr Request<Nothing, QSet<QString>> GET_UNDER_WAY{"chat_get_under_way"};
// Has the model tell everybody that this partner's messages were read.
inline constexpr Request<std::shared_ptr<Friend>> MARK_READ{READ_MESSAGE.text};
inline constexpr ReadRequest<Nothing, std::shared_ptr<UserInfo>> GET_USERINFO{"chat_get_userinfo"};
inline constexpr ReadRequest<Nothing, std::vector<ChatFastReplyRow>> GET_FAST_REPLY{"chat_get_fast_reply"};
inline constexpr Request<std::shared_ptr<Friend>> SET_FRINED{"chat_set_frined"};
// His uid. Answers when his presence is known.
inline constexpr Request<QString> QUERY_FRIEND_TEMP_INFO{"chat_query_friend_temp_info", 5000};
inline constexpr Request<> REMOVE_UPDATA_TIMER{"remove_updata_timer"};
// Whether the app is in the foreground.
inline constexpr Request<bool> ACTIVATE_STATE_CHANGE{"chat_activate_state_change"};
// The order that the partner is answered for, or null.
inline constexpr Request<std::shared_ptr<DJJData>> PROCESS_HOUSE_REQUIREMENT{"process_house_requirement"};
inline constexpr ReadRequest<std::shared_ptr<DJJData>, OrdersGetResp> GET_FCDJJ_ORDER_INFO{"get_fcddj_order_info"};

inline constexpr Request<PlayVoiceVo> VOICE_PLAYSOUND{"chat_voice_playsound"};
inline constexpr Request<> STOP_VOICE_MSG{"chat_stop_voice_msg"};
// Has succeeded once the message is there; its file follows.
inline constexpr Request<UploadVoiceVo> START_UPLOAD_VOICE{"chat_start_upload_voice"};
inline constexpr Request<DownVoiceVo> START_DOWN_VOICE{"chat_start_down_voice"};

// Whether to show the guide now: yes once for each merchant.
using GuideRequest = Request<Nothing, bool>;
inline constexpr GuideRequest CHECK_QUICK_BUTTON_GUIDE_STATE{"check_quick_button_guide_state"};
inline constexpr GuideRequest CHECK_ZFDJJ_GUIDE_STATE{"check_zfdjj_guide_state"};
inline constexpr GuideRequest CHECK_ZFDJJ_FIRSTTIMEADD_GUIDE_STATE{"check_zfdjj_firsttimeadd_guide_state"};
inline constexpr GuideRequest CHECK_YUTJ_GUIDE_STATE{"check_yutj_guide_state"};

}  // namespace ChatEvent

}  // namespace velmora
