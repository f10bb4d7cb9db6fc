#pragma once

#include "ui/component/ViewNavigator.h"

namespace velmora {

// The base of the controllers that show their own screens. They live as long as the app. The event bus calls their
// public functions.
class IMController : public AbstractController {
 protected:
  static ViewNavigator& navigator() { return ViewNavigator::instance(); }
};

}  // namespace velmora
