#pragma once

#include "chat/talk/MsgLinkClickEvent.h"
#include "pictures/ImgDownload.h"

namespace velmora {

// Handles taps in messages: offers to call a phone number or to send it a text message, and downloads a picture that is
// not on the device yet.
class MsgLinkClickController : public AbstractController {
 public:
  std::shared_ptr<ImgDownload> imgDownload;

  void onClick(const std::shared_ptr<MsgLinkClickEvent>& event);
};

}  // namespace velmora
