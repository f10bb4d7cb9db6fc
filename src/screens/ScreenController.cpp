#include "screens/ScreenController.h"

#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

const auto& followers() {
  static const Callbacks<const QString& /*controllerId*/, const QString& /*type*/, const Args&> all;
  return all;
}

}  // namespace

void ScreenController::show(const std::shared_ptr<View>& screen, const QString& motion) {
  screen->setControllerId(beanPid);
  view = screen;
  ViewNavigator::instance().pushView(screen, motion);
}

void ScreenController::broadcastHandle(const QString& type, const Args& args) {
  followers().call(beanPid, type, args);
}

Subscription ScreenController::follow(RequestGroup& follower) {
  return followers().add(
      follower.bound([&follower](const QString& controllerId, const QString& type, const Args& args) {
        const auto held = follower.weak_from_this().lock();
        if (follower.controllerId() == controllerId) follower.push(type, args);
      }));
}

}  // namespace velmora
