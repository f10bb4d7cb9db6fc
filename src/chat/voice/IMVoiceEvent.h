#pragma once

#include "chat/message/MsgItem.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// The steps of recording a voice message with the talk button, and of sending it.
class IMVoiceEvent : public EventObject {
 public:
  static constexpr char READY[] = "ready_record_voice";         // pressed: start the recorder
  static constexpr char STOP[] = "stop_record_voice";           // released; the data contain the duration
  static constexpr char QUIT[] = "quit_record_voice";           // longest duration reached; the data contain it
  static constexpr char SHORT[] = "short_record_voice";         // released too early
  static constexpr char READY_UPLOAD[] = "ready_upload_voice";  // file renamed to its MD5; the upload starts next

  explicit IMVoiceEvent(const QString& type, std::shared_ptr<MsgVoiceData> voice = {})
      : EventObject(type), data(std::move(voice)) {}

  std::shared_ptr<MsgVoiceData> data;
};

}  // namespace velmora
