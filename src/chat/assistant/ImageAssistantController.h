#pragma once

#include "chat/assistant/AssistantEvents.h"
#include "chat/assistant/ImageAssistantManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// Opens the image assistant, and takes a picture from camera or album as far as its sender.
class ImageAssistantController : public IMController {
 public:
  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ImageAssistantManager> imageAssistantManager;

  void enterImageAssistantView(const std::optional<int>& origin);

 private:
  void onCamera(EventObject&);
  void onAlbum(EventObject&);
  std::function<void(const QString&)> receiver();
  void compress(const QString& file);
  void imageAssistantTryHandler(IMImageEvent& event);
  void openPicture(IMImageEvent& event);
};

}  // namespace velmora
