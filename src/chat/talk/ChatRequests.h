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
  QString type;  // a CHAT_TYPE of ChatTypeDatas, but not CHAT_TYPE_AUDIO
  QString content;
  std::shared_ptr<Friend> partner;
  std::shared_ptr<BaseChatVo> postsChatVo = {};
  std::shared_ptr<ImageUploadData> imageData = {};
  QString keptId = {};  // id of a text that keepWords() has stored before
};

// A picture that is compressed and then sent.
struct SendPictureVo {
  QString file;
  int mostPixels = 0;  // limit for width and height after compression
  std::shared_ptr<Friend> partner;
};

// A message that is stored and shown on this device only, as if the partner or the merchant had written it.
struct SimulateMessageVo {
  bool isReceived = true;  // from the partner, not from the merchant
  std::shared_ptr<Friend> partner;
  QString content;
  std::shared_ptr<BaseChatVo> uiyChatVo = {};
  qint64 time = 0;  // time of the event that the message is about, such as a visit, in ms since 1970; 0: now
};

struct MessageToShow {
  std::shared_ptr<Friend> partner;
  std::shared_ptr<MsgItem> msgItem;
  QString msgid;
};

// A chat that was opened. `visits` are the partner's visits to posts, if the chat was opened from the list of visitors
// or of messages.
struct FootprintsVo {
  std::shared_ptr<Friend> partner;
  std::optional<ChatViewInfo::Footprints> visits = {};
};

// A request to send a card of a post.
struct PostCardVo {
  std::shared_ptr<Friend> partner;
  QString postID;
  QString sendType;  // where the merchant sends the card from: one of the constants of PostChatVo, such as FROM_LIST
  int concession = Concession::NOT_CHOSEN;
  QString words = {};               // a text to send after the card, if the card was sent
  std::function<void()> then = {};  // called once the server has the card, even if the window has closed
  bool isByItself = false;          // the app sends the card automatically
};

struct PlayVoiceVo {
  bool play = false;
  std::shared_ptr<MsgVoiceData> voiceData = {};
};

struct UploadVoiceVo {
  QString path;    // the recording's file, relative to the data folder
  qint64 len = 0;  // duration in ms
};

struct DownVoiceVo {
  QString mid;
  std::shared_ptr<MsgVoiceData> msgVoiceData;
  bool showError = false;
};

// Requests from the chat window to the chat model.
namespace ChatEvent {

// Time-out of requests that can take minutes: a card is resent until the server has it or the outbox gives up, and a
// picture is compressed before it is sent.
inline constexpr int LONGEST_SENDING_MS = 300'000;

// Answered at once. A failure means that the message was not stored and will not be sent.
inline constexpr Request<std::shared_ptr<SendMessageVo>> SEND_MESSAGE{"send_message"};
// Answered when the server has the card, or when sending it has failed.
inline constexpr Request<PostCardVo> SEND_POST_CARD{"chat_send_post_card", LONGEST_SENDING_MS};
// Succeeds when the message with the compressed picture is stored. The message also contains the text that is in the
// input field at that time. The field is then emptied.
inline constexpr Request<SendPictureVo> SEND_PICTURE{"chat_send_picture", LONGEST_SENDING_MS};
inline constexpr Request<SimulateMessageVo> SIMULATE_RECEVIE_MESSAGE{"simulate_recevie_message"};
// Send it whenever a chat was opened, even without visits. Adds a note for each post that the partner has visited, if
// the post has no note yet.
inline constexpr Request<FootprintsVo> SHOW_FOOTPRINTS{"chat_show_footprints"};
inline constexpr Request<std::shared_ptr<MessageToShow>> SHOW_TIP{"show_tip"};
// Returns a new message by its id. Each message is returned once; after that, the answer is null.
inline constexpr Request<QString, std::shared_ptr<MessageToShow>> GET_MESSAGE_TO_SHOW{"get_message_to_show"};
// Returns the newest stored messages of a partner, oldest first. Show all of them: GET_MESSAGE_TO_SHOW does not return
// them any more.
inline constexpr Request<std::shared_ptr<Friend>, std::vector<ChatMsgData>> GET_SQL_MESSAGES{"get_sql_messages"};
// Returns the ids of all messages that are being sent.
inline constexpr Request<Nothing, QSet<QString>> GET_UNDER_WAY{"chat_get_under_way"};
// Makes the model broadcast that the merchant has read this partner's messages.
inline constexpr Request<std::shared_ptr<Friend>> MARK_READ{READ_MESSAGE.text};
inline constexpr ReadRequest<Nothing, std::shared_ptr<UserInfo>> GET_USERINFO{"chat_get_userinfo"};
inline constexpr ReadRequest<Nothing, std::vector<ChatFastReplyRow>> GET_FAST_REPLY{"chat_get_fast_reply"};
inline constexpr Request<std::shared_ptr<Friend>> SET_FRINED{"chat_set_frined"};
// Carries the partner's uid. Answered when it is known whether the partner is online.
inline constexpr Request<QString> QUERY_FRIEND_TEMP_INFO{"chat_query_friend_temp_info", 5000};
inline constexpr Request<> REMOVE_UPDATA_TIMER{"remove_updata_timer"};
// Carries whether the app is in the foreground.
inline constexpr Request<bool> ACTIVATE_STATE_CHANGE{"chat_activate_state_change"};
// Sets the partner's current house-requirement order (a customer's request for a house), which the merchant's messages
// answer; null if there is none.
inline constexpr Request<std::shared_ptr<DJJData>> PROCESS_HOUSE_REQUIREMENT{"process_house_requirement"};
inline constexpr ReadRequest<std::shared_ptr<DJJData>, OrdersGetResp> GET_FCDJJ_ORDER_INFO{"get_fcddj_order_info"};

inline constexpr Request<PlayVoiceVo> VOICE_PLAYSOUND{"chat_voice_playsound"};
inline constexpr Request<> STOP_VOICE_MSG{"chat_stop_voice_msg"};
// Succeeds once the message is stored; the voice file is uploaded after that.
inline constexpr Request<UploadVoiceVo> START_UPLOAD_VOICE{"chat_start_upload_voice"};
inline constexpr Request<DownVoiceVo> START_DOWN_VOICE{"chat_start_down_voice"};

// Asks whether to show a guide (a picture that explains the chat) now: true only once for each merchant.
using GuideRequest = Request<Nothing, bool>;
inline constexpr GuideRequest CHECK_QUICK_BUTTON_GUIDE_STATE{"check_quick_button_guide_state"};
inline constexpr GuideRequest CHECK_ZFDJJ_GUIDE_STATE{"check_zfdjj_guide_state"};
inline constexpr GuideRequest CHECK_ZFDJJ_FIRSTTIMEADD_GUIDE_STATE{"check_zfdjj_firsttimeadd_guide_state"};
inline constexpr GuideRequest CHECK_YUTJ_GUIDE_STATE{"check_yutj_guide_state"};

}  // namespace ChatEvent

}  // namespace velmora
