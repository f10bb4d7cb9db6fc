/*
 * Shows the states of a screen that has no content: empty, failed and busy. Each page pushes a
 * fresh screen with a placeholder in its body and then sets the state on that placeholder.
 */
#include "Gallery.h"
#include "screens/BusyCover.h"
#include "screens/Placeholder.h"
#include "screens/Screen.h"

namespace velmora {
namespace {

std::shared_ptr<Placeholder> screenWithoutContent() {
  const auto screen = std::make_shared<Screen>("看房预约");
  ViewNavigator::instance().pushView(screen, MotionType::NONE);
  return screen->body->add<Placeholder>([] {});
}

const GalleryPage emptyScreen("screen-empty", [](Stage&) { screenWithoutContent()->showEmpty("暂无预约"); });
const GalleryPage failedScreen("screen-failed", [](Stage&) {
  screenWithoutContent()->showFailed("您的账户正在审核中，审核通过后才能查看客户的预约，请稍后再试");
});
const GalleryPage busyScreen("screen-busy", [](Stage&) {
  const auto content = screenWithoutContent();
  content->showEmpty("暂无预约");
  // The cover is added over a placeholder that already has its message.
  content->add<BusyCover>();
});

}  // namespace
}  // namespace velmora
