#pragma once

#include "chat/voice/IMVoiceEvent.h"
#include "runtime/Http.h"

namespace velmora {

// What a voice on its way tells: its end, EventObject::COMPLETE or this.
inline constexpr char VOICE_TRANSFER_ERROR[] = "error";

// Sends one recorded voice to the voice server. The server knows it by the MD5 of its bytes, and the file takes that
// name.
class VoiceUpload : public EventDispatcher {
 public:
  // A fresh recording, below the data folder. READY_UPLOAD comes before the transfer starts.
  void startUpload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
                   const std::shared_ptr<MsgVoiceData>& voiceItem = {});
  // A file that has its name already.
  void againUpload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
                   const std::shared_ptr<MsgVoiceData>& voiceItem = {});

  QString myVoiceMd5;
  std::shared_ptr<MsgVoiceData> myVoiceItem;  // whose voice it is, once there is a message
  qint64 myMsgVoiceLen = 0;                   // ms

 private:
  void upload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
              const std::shared_ptr<MsgVoiceData>& voiceItem, bool fresh);
  void finish(const QString& outcome);

  Subscription call_;
};

}  // namespace velmora
