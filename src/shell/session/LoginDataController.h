#pragma once

#include "screens/ScreenController.h"
#include "shell/session/MainScreen.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// Passes the main screen's requests for data to the model, and makes the screen load its data again after a
// reconnection.
class LoginDataController : public ScreenController {
 public:
  void reconnectHandler() {
    if (const auto screen = ViewNavigator::instance().getViewByClass<MainScreen>()) screen->getMainDataHandler();
  }
};

}  // namespace velmora
