#pragma once

#include "chat/voice/IMVoiceEvent.h"

namespace velmora {

class ChatViewOperate;
class RecordEvent;
class VoicePopTipTool;

// Records while the talk button of the input bar is held, and shows on the pop-up how that goes.
class ChatRecorder : public CallbackOwner {
 public:
  ChatRecorder(ChatViewOperate& bar, VoicePopTipTool& tip);
  ~ChatRecorder() { stop(); }

  QString uid;  // the user's own; the recordings lie in his folder
  // A recording to send: its path below the data folder, and how long it is.
  std::function<void(const QString& path, qint64 milliseconds)> onRecorded;

  void showError(const QString& text);
  // Ends a recording that runs, and throws it away.
  void stop();
  // The same while the button is still held: letting it go sends nothing.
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
  QString file_;  // of the recording that runs
};

}  // namespace velmora
