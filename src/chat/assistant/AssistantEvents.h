#pragma once

#include "events/ViewEvents.h"
#include "model/Pictures.h"

namespace velmora {

// What was tapped in the row of a picture.
struct IMImageEvent : DataEvent<std::shared_ptr<ImgAssistantData>> {
  static constexpr char TRY[] = "try_send_image";
  static constexpr char CLICK[] = "click_image";
  using DataEvent::DataEvent;
};

}  // namespace velmora
