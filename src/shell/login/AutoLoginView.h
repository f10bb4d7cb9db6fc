#pragma once

#include "shell/launch/IMSplashScreen.h"
#include "ui/component/View.h"

namespace velmora {

// Keeps showing the launch picture while the app logs in automatically.
class AutoLoginView : public View {
 public:
  AutoLoginView() {
    name = "autoLogin";
    const auto logoGroup = add<Container>();
    logoGroup->fillParent();
    logoGroup->add<IMSplashScreen>(IMApplicationInfo::currentDPI());
  }
};

}  // namespace velmora
