#pragma once

#include "screens/ScreenController.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

// The controller of screens of which the stack holds one at most. Whatever lies above the former one stays.
class ScreenOpener : public ScreenController {
 public:
  // A form comes to the front as it is, or is made.
  template <class Opened, class... Carried>
  void openOnce(const Carried&... carried) {
    const auto former = ViewNavigator::instance().getViewByClass<Opened>();
    former ? ViewNavigator::instance().pushView(former) : open<Opened>(carried...);
  }
  // A list is read anew, since a notice may tell of what the former one lacks. That makes way.
  template <class Opened, class... Carried>
  void openAnew(const Carried&... carried) {
    ViewNavigator& screens = ViewNavigator::instance();
    const auto former = screens.getViewByClass<Opened>();
    if (former) screens.removeView(*former, MotionType::NONE);
    open<Opened>(carried...);
  }
  // One that is in front makes way for that of another record.
  template <class Opened, class... Carried>
  void openInPlace(const Carried&... carried) {
    const auto former = std::dynamic_pointer_cast<Opened>(ViewNavigator::instance().currentView());
    former ? former->replaceWith(std::make_shared<Opened>(carried...), MotionType::NONE) : open<Opened>(carried...);
  }
};

}  // namespace velmora
