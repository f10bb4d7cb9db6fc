/*
 * Gives a screen this controller's id, keeps it as `view`, and only then pushes it on the view
 * stack.
 */
#include "screens/ScreenController.h"

#include "ui/component/ViewNavigator.h"

namespace velmora {

void ScreenController::show(const std::shared_ptr<View>& screen, const QString& motion) {
  screen->setControllerId(beanPid);
  view = screen;
  ViewNavigator::instance().pushView(screen, motion);
}

}  // namespace velmora
