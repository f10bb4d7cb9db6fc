#pragma once

#include "screens/ScreenController.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// The controller of screens of which the stack holds one at most: it comes to the front as it is, or is made.
class ScreenOpener : public ScreenController {
 public:
  template <class Opened, class... Carried>
  void openOnce(const Carried&... carried) {
    const auto former = ViewNavigator::instance().getViewByClass<Opened>();
    former ? ViewNavigator::instance().pushView(former) : open<Opened>(carried...);
  }
};

}  // namespace velmora
