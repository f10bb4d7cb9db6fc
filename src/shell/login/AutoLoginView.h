#pragma once

#include "shell/launch/IMSplashScreen.h"
#include "ui/component/View.h"

namespace velmora {

// Goes on with the picture of the start while the app logs in by itself.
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
