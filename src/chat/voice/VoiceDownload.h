#pragma once

#include "chat/voice/VoiceUpload.h"

namespace velmora {

// Downloads a voice recording into the user's folder, unless it is there. Sends COMPLETE or VOICE_TRANSFER_ERROR at the
// end; destroying the object earlier cancels the download. Add the listeners first: the event may be sent before the
// call returns.
class VoiceDownload : public EventDispatcher {
 public:
  void startDownLoadVoice(const QString& uid, const std::shared_ptr<MsgVoiceData>& voice) { fetch(uid, voice, uid); }
  // For the recording in a house-requirement order, a customer's request for a house. The voice server stores such a
  // recording under the partner's uid.
  void startDownLoadVoiceEx(const QString& uid, const std::shared_ptr<MsgVoiceData>& voice, const QString& toUid) {
    fetch(uid, voice, toUid);
  }

  std::shared_ptr<MsgVoiceData> myMsgVoiceData;

 private:
  void fetch(const QString& uid, const std::shared_ptr<MsgVoiceData>& voice, const QString& did);
  void finish(const QString& outcome);

  Subscription call_;
};

}  // namespace velmora
