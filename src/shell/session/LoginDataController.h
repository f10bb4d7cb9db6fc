#pragma once

#include "screens/ScreenController.h"
#include "shell/session/MainScreen.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// Hands the main screen's requests after a login to the model, and has it load again after a reconnection.
class LoginDataController : public ScreenController {
 public:
  void reconnectHandler() {
    if (const auto screen = ViewNavigator::instance().getViewByClass<MainScreen>()) screen->getMainDataHandler();
  }
};

}  // namespace velmora
