#pragma once

#include "mvc/Event.h"
#include "runtime/Stage.h"

namespace velmora {

// When the device's menu key is pressed, on any screen, opens a sheet with one option, which closes the app.
class MenuExitSheet : public CallbackOwner {
 public:
  explicit MenuExitSheet(Stage& application);

 private:
  void onKey(KeyEvent& event);
};

namespace IMEvent {
inline constexpr Event<> CLOSE_APP_ACTION{"CLOSE_APP_ACTION"};
}  // namespace IMEvent

}  // namespace velmora
