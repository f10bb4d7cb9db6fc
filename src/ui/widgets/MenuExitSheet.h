#pragma once

#include "mvc/Event.h"
#include "runtime/Stage.h"

namespace velmora {

// The device's menu key opens a sheet whose one option closes the app, on every screen. The entry point makes it last.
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
