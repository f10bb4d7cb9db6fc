#pragma once

#include "chat/talk/MsgLinkClickEvent.h"
#include "pictures/ImgDownload.h"

namespace velmora {

// What a tap on a phone number or on a picture in a message does.
class MsgLinkClickController : public AbstractController {
 public:
  std::shared_ptr<ImgDownload> imgDownload;

  void onClick(const std::shared_ptr<MsgLinkClickEvent>& event);
};

}  // namespace velmora
