/*
 * Declares the image assistant's manager and its controller. The controller hears the event that
 * opens the screen and gets the manager, which hears no bus events here and works only when it is
 * called.
 */
#include "chat/ChatStartConfig.h"
#include "chat/assistant/ImageAssistantController.h"
#include "events/ChatEvent.h"

namespace velmora {

void ChatStartConfig::declareImageAssistant() {
  bean<ImageAssistantManager>("imageAssistantManager")
      .with(&ImageAssistantManager::userInfo, "userInfo")
      .with(&ImageAssistantManager::sqlManager, "sqlManager");
  bean<ImageAssistantController>("imageAssistantController")
      .with(&ImageAssistantController::userInfo, "userInfo")
      .with(&ImageAssistantController::imageAssistantManager, "imageAssistantManager")
      .on(IMEvent::ENTER_IMAGEASSISTANT_VIEW, &ImageAssistantController::enterImageAssistantView);
}

}  // namespace velmora
