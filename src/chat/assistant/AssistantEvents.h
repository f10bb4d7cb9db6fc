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

namespace ReportLogData {
inline constexpr char USE_IMG_ASSISTANT[] = "use_img_assistant";
inline constexpr char IMG_ASSISTANT_CAMERA[] = "img_assistant_camera";
inline constexpr char IMG_ASSISTANT_ALBUM[] = "img_assistant_album";
}  // namespace ReportLogData

}  // namespace velmora
