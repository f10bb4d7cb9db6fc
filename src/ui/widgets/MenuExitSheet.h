#pragma once

#include "runtime/Stage.h"

namespace velmora {

// The device's menu key opens a sheet whose one option closes the app, on every screen. The entry point makes it last.
class MenuExitSheet : public Owner {
 public:
  explicit MenuExitSheet(Stage& application);

 private:
  void onKey(KeyEvent& event);
};

}  // namespace velmora
