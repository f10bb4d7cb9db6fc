#pragma once

#include "shell/session/MainScreen.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// Hands the main screen's requests after a login to the model, and has it load again after a reconnection.
class LoginDataController : public HandleController {
 public:
  std::shared_ptr<AbstractLogicModel> model;

  void reconnectHandler() {
    if (const auto screen = ViewNavigator::instance().getViewByClass<MainScreen>()) screen->getMainDataHandler();
  }

 protected:
  void req(const HandleTokenPtr& token) override { token->req(model); }
};

}  // namespace velmora
