#pragma once

#include "model/Pictures.h"
#include "screens/Screen.h"
#include "ui/component/List.h"

namespace velmora {

// Shows a timeline of the pictures that were sent to the desktop client. The buttons below it send another picture.
class ImageAssistantView : public Screen {
 public:
  explicit ImageAssistantView(const std::shared_ptr<ListOf<ImgAssistantData>>& pictures);

  const std::shared_ptr<List> imgLst = body->add<List>();
  std::shared_ptr<Button> cameraBtn, albumBtn;

 private:
  Subscription following_;
};

}  // namespace velmora
