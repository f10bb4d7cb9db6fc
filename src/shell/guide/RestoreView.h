#pragma once

#include "runtime/BusyIndicator.h"
#include "shell/launch/IMSplashScreen.h"
#include "ui/component/Label.h"
#include "ui/component/View.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {

// Shown while the app restores the data of its earlier version, which had another package name. Keeps showing the
// launch picture, with a text that says what the user waits for.
class RestoreView : public View {
 public:
  RestoreView() {
    name = "restore";
    add<IMSplashScreen>(IMApplicationInfo::currentDPI());
    const auto waiting = add<HGroup>();
    waiting->setHorizontalCenter(0);
    waiting->setTop(TOP);
    waiting->setGap(20);
    waiting->setVerticalAlign(BoxLayout::MIDDLE);
    waiting->add<BusyIndicator>(48, 0xFFFFFF);
    waiting->add<Label>(styles::BlackLabel_30, "正在还原数据，请稍候...");
  }

 private:
  static constexpr double TOP = 80;  // puts the text over the sky of the launch picture
};

}  // namespace velmora
