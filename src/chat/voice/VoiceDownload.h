#pragma once

#include "chat/voice/VoiceUpload.h"

namespace velmora {

// Fetches one voice into the user's folder, unless it is there. COMPLETE or VOICE_TRANSFER_ERROR tells the end, perhaps
// before the call returns.
class VoiceDownload : public EventDispatcher {
 public:
  void startDownLoadVoice(const QString& uid, const std::shared_ptr<MsgVoiceData>& voice) { fetch(uid, voice, uid); }
  // A voice of a house-requirement order: the server keeps it under the partner.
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
