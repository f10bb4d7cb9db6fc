#pragma once

#include <set>

#include "chat/orders/HouseOrders.h"
#include "chat/talk/ChatRequests.h"
#include "chat/voice/VoiceDownload.h"

namespace velmora {

// Sends, downloads and plays voice messages. Uploads and downloads continue if the merchant opens another chat.
class ChatVoice : public CallbackOwner {
 public:
  using Contact = std::shared_ptr<Friend>;
  using Voice = std::shared_ptr<MsgVoiceData>;

  static constexpr char RECORD_ERROR[] = "录音异常错误";

  ChatVoice();
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ChatManager> chatManager;
  std::shared_ptr<HouseOrders> houseOrders;

  // Succeeds once the message is stored; the file is uploaded after that.
  void startUpload(const UploadVoiceVo& recording, const Contact& partner, const Reply<Nothing>& reply);
  void startDownload(const DownVoiceVo& request, const Contact& partner);
  // Plays or stops a tapped voice message, or repeats its failed transfer. Without a message, stops playing.
  void playSound(const PlayVoiceVo& request, const Contact& partner);
  void stop();

 private:
  void prepared(const std::shared_ptr<VoiceUpload>& upload, const Contact& partner, const Reply<Nothing>& reply);
  void uploadAgain(const Voice& voice, const Contact& partner);
  void follow(const std::shared_ptr<VoiceUpload>& upload, const Contact& partner);
  void hold(const std::shared_ptr<VoiceUpload>& upload, std::function<void(bool complete)> ended);
  void sending(const Voice& voice, const Contact& partner);
  void uploaded(const Voice& voice, const Contact& partner, bool complete);
  void follow(const std::shared_ptr<VoiceDownload>& download, const Contact& partner);
  void sent(const Voice& voice, const Contact& partner, bool accepted);
  void fetched(const Voice& voice, const Contact& partner, bool complete);
  void settle(const Voice& voice, const Contact& partner, int status);
  void play(const Voice& voice);
  void onPlayed(EventObject&);
  QString file(const Voice& voice) const;

  std::set<std::shared_ptr<EventDispatcher>> transfers_;
  Voice preMsgVoiceData;  // the voice message that was tapped last
  Subscription userGone_;
};

}  // namespace velmora
