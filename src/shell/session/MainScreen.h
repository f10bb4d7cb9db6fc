#pragma once

#include "mvc/Event.h"

namespace velmora {

// The server has sent the memberships. They may differ from those for which the main screen was built.
inline constexpr Event<> MEMBERSHIP_TOLD{"membership_told"};

// The interface of the main screen for the login and session code, which does not include the screen's class.
class MainScreen {
 public:
  virtual ~MainScreen() = default;
  // Loads the merchant's data. If a loading is under way, the new one starts when it has ended.
  virtual void getMainDataHandler() = 0;
};

}  // namespace velmora
