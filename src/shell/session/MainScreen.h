#pragma once

#include "mvc/Event.h"

namespace velmora {

// The server has told the memberships, which may be others than those that the main screen was built for.
inline constexpr Event<> MEMBERSHIP_TOLD{"membership_told"};

// What the session knows of the main tabbed screen: that it stands on the view stack, and that it loads what belongs to
// the user.
class MainScreen {
 public:
  virtual ~MainScreen() = default;
  // Starts the loading from its first step.
  virtual void getMainDataHandler() = 0;
};

}  // namespace velmora
