#pragma once

#include "settings/parts/SettingsScreen.h"

namespace velmora {

// Shows the app's version, and a link to the terms of service. A tap on the logo shows the build number.
class AboutUsView : public SettingsScreen {
 public:
  AboutUsView();
};

}  // namespace velmora
