#include "shell/guide/GuideViewController.h"

#include "model/Config.h"
#include "shell/ShellEvents.h"
#include "shell/guide/GuideView.h"
#include "shell/guide/RestoreView.h"

namespace velmora {

void GuideViewController::showGuideView() {
  // The databases may come with it, so none is opened before.
  const bool isDone = updateManager->finishMove(bound([this] { begin(); }));
  if (!isDone) navigator().pushView(std::make_shared<RestoreView>(), MotionType::NONE);
}

void GuideViewController::begin() {
  updateManager->check(false);
  sqlManager->initSQL();
  const QString version = Config::guideVersion;
  if (version.isEmpty() || sqlManager->guideinfo_get_version() == version) return broadcast(IMEvent::SHOW_LOGIN_VIEW);
  const auto view = std::make_shared<GuideView>();
  view->addEventListener(Element::CREATION_COMPLETE, listener(this, &GuideViewController::onCreated));
  navigator().popAllView();
  navigator().pushView(view, MotionType::NONE);
}

void GuideViewController::onCreated(EventObject& event) {
  // From here on it counts as seen, also when the user leaves the app in the middle of it.
  sqlManager->guideinfo_save_version(Config::guideVersion);
  event.target()->addEventListener(GuideView::SHOW_LOGIN, listener(this, &GuideViewController::onEnd));
}

void GuideViewController::onEnd(EventObject&) {
  // It takes the place of the guide.
  broadcast(IMEvent::SHOW_LOGIN_VIEW);
}

}  // namespace velmora
