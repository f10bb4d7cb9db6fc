#pragma once

#include "events/ViewEvents.h"
#include "model/Pictures.h"

namespace velmora {

// Sent when the merchant taps a picture in the list (CLICK) or its button to send it again (TRY). The event bubbles, so
// the list receives it from each row.
struct IMImageEvent : DataEvent<std::shared_ptr<ImgAssistantData>> {
  static constexpr char TRY[] = "try_send_image";
  static constexpr char CLICK[] = "click_image";
  using DataEvent::DataEvent;
};

}  // namespace velmora
