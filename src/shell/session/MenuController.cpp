#include "shell/session/MenuController.h"

#include "events/IMEvent.h"
#include "imsocket/user/IUser.h"
#include "sql/proxy/UserinfoProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/Leaving.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

void MenuController::changeUser() {
  leaving::ask(bound([this] {
    if (!userInfo->account.isEmpty()) UserinfoProxy::getInstance().updateHasLoginView(userInfo->account, true);
    end(true, {});
  }));
}

void MenuController::changeIndustryAndLogin() {
  end(false, QString(MotionType::NONE));
}

void MenuController::end(bool hasLoginView, const std::optional<QString>& motion) {
  IMSocket::setNotifyGate(false);
  IMSocket::user().loginOut();
  loginManager->stopLogin();
  userInfo->hasLoginView = hasLoginView;
  UserInfo::imLogin = false;
  breakHeavy->destroy();
  sessionCloser->forgetUser();
  ViewNavigator::instance().popAllView();
  broadcast(IMEvent::CANCEL_NOTIFICATION, int(NotificationExtentionManager::NONE));
  broadcast(IMEvent::SHOW_LOGIN_VIEW, motion);
  broadcast(IMEvent::UPDATE_CRM_CUSTOMERCARD_DATA);
}

void MenuController::closeApp() {
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText("您确认要退出OrvaneVelmora吗？");
  alert->setButtonsData({{"确定", {bound([this] { closeAppAction(); })}}, {"取消"}});
  alert->show();
}

void MenuController::closeAppAction() {
  leaving::ask(bound([this] {
    PlatformManager::instance().locationManager().stopLocation();
    broadcast(IMEvent::CANCEL_NOTIFICATION, int(NotificationExtentionManager::NONE), false);
    keepLive->stopKeepLive();
    ViewNavigator::instance().popAllView();  // a screen may keep something when it goes
    PlatformManager::instance().exit();
  }));
}

}  // namespace velmora
