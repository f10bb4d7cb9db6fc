#include "shell/session/MenuController.h"

#include "contacts/ContactEvents.h"
#include "events/NotificationEvents.h"
#include "imsocket/user/IUser.h"
#include "shell/ShellEvents.h"
#include "sql/proxy/UserinfoProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

void MenuController::changeUser() {
  const bool isFormStored =
      userInfo->account.isEmpty() || UserinfoProxy::getInstance().updateHasLoginView(userInfo->account, true);
  // Both functions return false if the disk is too full. The screens then stay open below the login form: the
  // merchant's input is not stored, or end() would log in again at once, since it reads the stored value.
  ViewNavigator::instance().keepUnsaved() && isFormStored ? end(true, {}) : logOutAndWait();
}

void MenuController::logOutAndWait() {
  logOut(true);
  userInfo->setIsOffline(true);
  broadcast(IMEvent::CANCEL_NOTIFICATION, int(NotificationExtentionManager::NONE));
  broadcast(IMEvent::USER_STATUS_CHANGE, int(UserInfo::OFFLINE));
  broadcast(IMEvent::BACK_TO_LOGIN_VIEW);
}

void MenuController::changeIndustryAndLogin() {
  ViewNavigator::instance().keepUnsaved();
  end(false, QString(MotionType::NONE));
}

void MenuController::logOut(bool hasLoginView) {
  IMSocket::setNotifyGate(false);
  IMSocket::user().loginOut();
  loginManager->stopLogin();
  userInfo->hasLoginView = hasLoginView;
  UserInfo::imLogin = false;
  breakHeavy->destroy();
}

void MenuController::end(bool hasLoginView, const std::optional<QString>& motion) {
  logOut(hasLoginView);
  sessionCloser->forgetUser();
  ViewNavigator::instance().popAllView();
  broadcast(IMEvent::SHOW_LOGIN_VIEW, motion);
}

void MenuController::closeApp() {
  AlertView::ask("您确认要退出OrvaneVelmora吗？", {{"确定", {bound([this] { closeAppAction(); })}}, {"取消"}});
}

void MenuController::closeAppAction() {
  PlatformManager::instance().locationManager().stopLocation();
  broadcast(IMEvent::CANCEL_NOTIFICATION, int(NotificationExtentionManager::NONE), false);
  keepLive->stopKeepLive();
  ViewNavigator::instance().keepUnsaved();
  ViewNavigator::instance().popAllView();  // before the exit, because some screens store data when they close
  PlatformManager::instance().exit();
}

}  // namespace velmora
