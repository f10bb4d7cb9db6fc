#pragma once

#include "chat/assistant/AssistantEvents.h"
#include "chat/assistant/ImageAssistantManager.h"
#include "ui/component/IMController.h"

namespace velmora {

// Opens the image assistant. Compresses pictures from the camera or the album for the ImageAssistantManager to send.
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
