#pragma once

namespace velmora {

// What the session knows of the main tabbed screen: that it stands on the view stack, and that it loads what belongs to
// the user.
class MainScreen {
 public:
  virtual ~MainScreen() = default;
  // Starts the loading from its first step.
  virtual void getMainDataHandler() = 0;
};

}  // namespace velmora
