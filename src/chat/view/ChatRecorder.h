#pragma once

#include "chat/voice/IMVoiceEvent.h"

namespace velmora {

class ChatViewOperate;
class RecordEvent;
class VoicePopTipTool;

// Records while the merchant holds the talk button of the input bar, and shows the progress in a pop-up.
class ChatRecorder : public CallbackOwner {
 public:
  ChatRecorder(ChatViewOperate& bar, VoicePopTipTool& tip);
  ~ChatRecorder() { stop(); }

  QString uid;  // the merchant's uid; the recordings are stored in the merchant's folder
  // Called with a recording to send: its path relative to the data folder, and its duration.
  std::function<void(const QString& path, qint64 milliseconds)> onRecorded;

  void showError(const QString& text);
  // Ends a running recording and deletes its file.
  void stop();
  // Like stop(), but also resets the talk button and hides the pop-up. Call it if the merchant may still be holding the
  // button: releasing it then has no effect.
  void drop();
  bool recording() const { return !file_.isEmpty(); }

 private:
  void onReady(EventObject&);
  void onShort(EventObject&);
  void onEnd(IMVoiceEvent& event);
  void onAmplitude(RecordEvent& event);
  QString endRecording();

  ChatViewOperate& bar_;
  VoicePopTipTool& tip_;
  QString file_;  // file of the running recording; empty if there is none
};

}  // namespace velmora
