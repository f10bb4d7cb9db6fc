#include "shell/guide/GuideViewController.h"

#include "model/Config.h"
#include "shell/ShellEvents.h"
#include "shell/guide/GuideView.h"
#include "shell/guide/RestoreView.h"

namespace velmora {

void GuideViewController::showGuideView() {
  // Open no database before begin() is called: finishMove() may still be restoring those of an earlier app version.
  const bool isDone = updateManager->finishMove(bound([this] { begin(); }));
  if (!isDone) navigator().pushView(std::make_shared<RestoreView>(), MotionType::NONE);
}

void GuideViewController::begin() {
  updateManager->check(false);
  sqlManager->initSQL();
  const QString version = Config::guideVersion;
  if (version.isEmpty() || sqlManager->guideinfo_get_version() == version) return broadcast(IMEvent::SHOW_LOGIN_VIEW);
  const auto view = std::make_shared<GuideView>();
  view->addEventListener(Element::CREATION_COMPLETE, listener(this, &GuideViewController::onScreenCreated));
  navigator().popAllView();
  navigator().pushView(view, MotionType::NONE);
}

void GuideViewController::onScreenCreated(EventObject& event) {
  // Store that the user has seen the guide as soon as it appears: they may leave the app before it ends.
  sqlManager->guideinfo_save_version(Config::guideVersion);
  event.target()->addEventListener(GuideView::SHOW_LOGIN, listener(this, &GuideViewController::onEnd));
}

void GuideViewController::onEnd(EventObject&) {
  // Do not close the guide here: the next screen replaces it.
  broadcast(IMEvent::SHOW_LOGIN_VIEW);
}

}  // namespace velmora
