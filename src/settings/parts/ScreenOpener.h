#pragma once

#include "screens/ScreenController.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// The controller of screens of which the stack holds one at most.
class ScreenOpener : public ScreenController {
 public:
  template <class Opened>
  void openOnce() {
    if (!ViewNavigator::instance().getViewByClass<Opened>()) open<Opened>();
  }
};

}  // namespace velmora
