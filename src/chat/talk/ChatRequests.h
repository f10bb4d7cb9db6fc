#pragma once

#include "chat/message/DJJData.h"
#include "chat/message/MsgItem.h"
#include "model/Friend.h"

namespace velmora {

// What the requests of the chat window carry, and their answers. Records go as std::shared_ptr, and come back so where
// the answer is the request itself. Closed means: no answer follows.
//
//   request (ChatEvent)        data                                answer
//   SEND_MESSAGE               SendMessageVo                       itself; FAIL: it was not taken, nothing is stored
//   SIMULATE_RECEVIE_MESSAGE   SimulateMessageVo                   itself
//   SHOW_TIP                   MessageToShow                       itself
//   GET_MESSAGE_TO_SHOW        QString: its id                     MessageToShow, or null
//   GET_SQL_MESSAGES           Friend                              std::vector<ChatMsgData>, oldest first
//   UPDATE_MESSAGE             UpdateMessageVo                     closed
//   READ_MESSAGE               Friend                              no data
//   GET_USERINFO                                                   std::shared_ptr<UserInfo>
//   GET_FAST_REPLY                                                 std::vector<ChatFastReplyRow>
//   SET_FRINED                 Friend                              closed
//   QUERY_FRIEND_TEMP_INFO     QString: his uid                    closed
//   REMOVE_UPDATA_TIMER                                            no data
//   ACTIVATE_STATE_CHANGE      bool: in the foreground             closed
//   VOICE_PLAYSOUND            PlayVoiceVo                         closed
//   STOP_VOICE_MSG                                                 no data
//   START_UPLOAD_VOICE         UploadVoiceVo                       closed; QString: what went wrong
//   START_DOWN_VOICE           DownVoiceVo                         closed
//   PROCESS_HOUSE_REQUIREMENT  DJJData, or null                    closed
//   CHECK_..._GUIDE_STATE                                          bool: show the guide now
//   ChatListEvent::CHAT_WINDOW_CLOSE_BTN_CLICK                     closed

struct SendMessageVo {
  QString type;  // a CHAT_TYPE of ChatTypeDatas
  QString content;
  std::shared_ptr<Friend> partner;
  std::shared_ptr<BaseChatVo> postsChatVo = {};
  std::shared_ptr<ImageUploadData> imageData = {};
  int actionIndex = -1;
  std::optional<QiangdanStatus> qiangdanStatus = {};  // in the answer, while an order is answered
};

// A message that stays on this device, as if the partner, or the user, had written it.
struct SimulateMessageVo {
  bool isReceived = true;
  std::shared_ptr<Friend> partner;
  QString content;
  std::shared_ptr<BaseChatVo> uiyChatVo = {};
  QString type = {};
  int actionIndex = -1;
};

struct MessageToShow {
  std::shared_ptr<Friend> partner;
  std::shared_ptr<MsgItem> msgItem;
  QString msgid;
  int actionIndex = -1;
};

struct UpdateMessageVo {
  std::shared_ptr<Friend> partner;
  std::shared_ptr<MsgItem> msgItem;
  QString xmlStr;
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

}  // namespace velmora
