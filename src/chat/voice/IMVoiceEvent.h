#pragma once

#include "chat/message/MsgItem.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// The steps of a press on the talk button, and of a voice on its way.
class IMVoiceEvent : public EventObject {
 public:
  static constexpr char READY[] = "ready_record_voice";         // pressed: start the recorder
  static constexpr char STOP[] = "stop_record_voice";           // released; the data tell the duration
  static constexpr char QUIT[] = "quit_record_voice";           // ended at its longest; the data tell the duration
  static constexpr char SHORT[] = "short_record_voice";         // released too early
  static constexpr char READY_UPLOAD[] = "ready_upload_voice";  // the file has its name; the transfer comes next

  explicit IMVoiceEvent(const QString& type, std::shared_ptr<MsgVoiceData> voice = {})
      : EventObject(type), data(std::move(voice)) {}

  std::shared_ptr<MsgVoiceData> data;
};

}  // namespace velmora
