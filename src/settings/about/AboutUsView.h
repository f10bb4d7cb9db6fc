#pragma once

#include "settings/parts/SettingsScreen.h"

namespace velmora {

// The app's version, and the way to the terms of service. A tap on the logo tells the build.
class AboutUsView : public SettingsScreen {
 public:
  AboutUsView();
};

}  // namespace velmora
