#pragma once

#include "runtime/BusyIndicator.h"
#include "shell/launch/IMSplashScreen.h"
#include "ui/component/Label.h"
#include "ui/component/View.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {

// Goes on with the picture of the start while the data of the older package is taken over, and says so.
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
  static constexpr double TOP = 80;  // in the sky
};

}  // namespace velmora
