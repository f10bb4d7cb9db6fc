#pragma once

#include "chat/voice/IMVoiceEvent.h"
#include "runtime/Http.h"

namespace velmora {

// Sent when the upload or download of a voice recording has failed. After a success, EventObject::COMPLETE is sent.
inline constexpr char VOICE_TRANSFER_ERROR[] = "error";

// Sends one recording to the voice server, which identifies it by its MD5. The file gets that MD5 as its name.
// Destroying the object cancels the upload.
class VoiceUpload : public EventDispatcher {
 public:
  // Sends a new recording, whose path is relative to the data folder. READY_UPLOAD is sent before the transfer starts.
  void startUpload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
                   const std::shared_ptr<MsgVoiceData>& voiceItem = {});
  // Sends a recording once more. startUpload() has already renamed its file to the MD5.
  void againUpload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
                   const std::shared_ptr<MsgVoiceData>& voiceItem = {});

  QString myVoiceMd5;
  std::shared_ptr<MsgVoiceData> myVoiceItem;  // voice part of the stored message; null until the message is stored
  qint64 myMsgVoiceLen = 0;                   // duration in ms

 private:
  void upload(const QString& filePath, const QString& selfUid, const QString& toUid, qint64 voiceLen,
              const std::shared_ptr<MsgVoiceData>& voiceItem, bool fresh);
  void finish(const QString& outcome);

  Subscription call_;
};

}  // namespace velmora
