#pragma once

#include "screens/ScreenController.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// A controller with three ways to open a screen when one of the same class may be open already. Screens of other
// classes stay open.
class ScreenOpener : public ScreenController {
 public:
  // Brings the open screen of this class to the front as it is, such as a half-filled form, and ignores `carried`. If
  // no such screen is open, opens one.
  template <class Opened, class... Carried>
  void openOnce(const Carried&... carried) {
    const auto former = ViewNavigator::instance().getViewByClass<Opened>();
    former ? ViewNavigator::instance().pushView(former) : open<Opened>(carried...);
  }
  // Opens a new screen of this class, and closes the old one, if any. Use it if the old screen may lack a record, for
  // example after a notice about a new order. Do not use it for a form: typed text would be lost.
  template <class Opened, class... Carried>
  void openAnew(const Carried&... carried) {
    ViewNavigator& screens = ViewNavigator::instance();
    const auto former = screens.getViewByClass<Opened>();
    if (former) screens.removeView(*former, MotionType::NONE);
    open<Opened>(carried...);
  }
  // Opens a new screen. If a screen of the same class is in front, it is replaced, even if it shows another record.
  template <class Opened, class... Carried>
  void openInPlace(const Carried&... carried) {
    const auto former = std::dynamic_pointer_cast<Opened>(ViewNavigator::instance().currentView());
    former ? former->replaceWith(std::make_shared<Opened>(carried...), MotionType::NONE) : open<Opened>(carried...);
  }
};

}  // namespace velmora
