#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "zp/optimize/ZPOptimizeInfo.h"

namespace velmora {

// The round button of the optimisation screens. Its caption names the next step, such as a check, but each screen
// decides what a tap does. While a check or a run is under way, the button spins and cannot be tapped.
class ZPOptimizeButton : public Group {
 public:
  ZPOptimizeButton();

  void show(const ZPOptimizeInfo& info);

 private:
  void spin(bool on);

  const std::shared_ptr<RichBitmapImage> face_, ring_;
  const std::shared_ptr<Label> caption_;
  Timer turning_;
};

}  // namespace velmora
