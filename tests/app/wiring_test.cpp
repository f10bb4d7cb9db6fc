/*
 * Checks the wiring of the app as configured: a bean can be made for every configured id, and the
 * listed events lead to the intended member functions. The test looks up the listeners of an event
 * in Configuration and searches them for the expected bean id and handler. The handlers are only
 * compared, not called, so the test says nothing about what they do.
 */
#include "Session.h"
#include "contacts/UserEventManager.h"
#include "events/ChatEvent.h"
#include "events/NotificationEvents.h"
#include "events/SettingsEvents.h"
#include "shell/guide/GuideViewController.h"
#include "shell/login/LoginController.h"
#include "shell/main/InitDeskTabController.h"
#include "shell/main/MainInterfaceController.h"
#include "shell/session/LoginDataController.h"
#include "shell/session/MainInterfaceModel.h"
#include "shell/session/MenuController.h"
#include "shell/sidemenu/MainVerticalTabController.h"
#include "shell/terms/TiaoKuanController.h"
#include "shell/workbench/BaseDeskViewController.h"

namespace velmora {
namespace {

// An event, the bean that must handle it, and the member function that does so.
struct Wire {
  QString event, bean;
  // Holds the raw bytes of the pointer to the member function. Such pointers have a different type
  // for each class, so one table could not hold them otherwise.
  std::string handler;

  // The template lets each row pass a pointer of its own class. The length is given explicitly,
  // because the bytes may contain zeros that would end a plain C string. They are copied, since
  // the parameter is gone after the constructor.
  template <class Handler>
  Wire(const EventName& event, const char* bean, Handler handler)
      : event(event), bean(bean), handler(reinterpret_cast<const char*>(&handler), sizeof handler) {}
};

TEST_F(SessionTest, EveryBeanCanBeMadeAndEveryEventHasItsHandler) {
  // A bean that throws or is null is reported with its id, and the loop goes on, so one run shows
  // all that fail.
  for (const QString& id : Configuration::ids())
    EXPECT_NO_THROW(EXPECT_NE(Framework::getInstance().bean<BeanBase>(id), nullptr)) << id.toStdString();

  // An event may have several rows: USER_STATUS_CHANGE must reach three beans, and each is checked
  // by itself.
  const Wire wires[] = {
      {IMEvent::SHOW_GUIDE_VIEW, "guideViewController", &GuideViewController::showGuideView},
      {IMEvent::SHOW_LOGIN_VIEW, "loginController", &LoginController::showLoginView},
      {IMEvent::LOGIN_FAIL, "loginController", &LoginController::loginFail},
      {IMEvent::BACK_TO_LOGIN_VIEW, "loginController", &LoginController::backToLoginView},
      {IMEvent::HIDE_LOGIN_VIEW, "loginController", &LoginController::removeLoginWindow},
      {IMEvent::CHECK_NETWORK, "networkCheckManager", &NetworkCheckManager::checkNetwork},
      {IMEvent::LOGIN_START_LOGIN, "loginManager", &LoginManager::restartLogin},
      {IMEvent::LOGIN_SET_DATA, "mainInterfaceModel", &MainInterfaceModel::setLoginPanelData},
      {IMEvent::LOGIN_RECONNECT, "loginDataController", &LoginDataController::reconnectHandler},
      {IMEvent::SHOW_MAININTERFACE, "mainInterfaceController", &MainInterfaceController::showMainInterface},
      {IMEvent::SET_MAININTERFACE_TAB_INDEX, "mainInterfaceController", &MainInterfaceController::setTab},
      {IMEvent::SET_MAININTERFACE_TAB_FLAG, "mainInterfaceController", &MainInterfaceController::setTabFlag},
      {IMEvent::QUERT_MAININTERFACE_STATE, "mainInterfaceController",
       &MainInterfaceController::queryMainInterfaceState},
      {IMEvent::READ_MESSAGE, "mainInterfaceController", &MainInterfaceController::readNewsMessageHandler},
      {IMEvent::MIPUSH_CLICK, "mainInterfaceController", &MainInterfaceController::checkMiPush},
      {IMEvent::SHOW_DESK_VIEW_GUIDE, "mainInterfaceController", &MainInterfaceController::showDeskViewGuide},
      {IMEvent::USER_STATUS_CHANGE, "userInfoManager", &UserInfoManager::userStatusChange},
      {IMEvent::USER_STATUS_CHANGE, "mainVerticalTabController", &MainVerticalTabController::statusImgJudge},
      {IMEvent::USER_STATUS_CHANGE, "baseDeskViewController", &BaseDeskViewController::statusImgJudge},
      {IMEvent::SHOW_BASE_DESK_TAB, "baseDeskViewController", &BaseDeskViewController::showBaseDeskView},
      {IMEvent::CHANGE_USER, "menuController", &MenuController::changeUser},
      {IMEvent::CHANGE_INDUSTRY_AND_LOGIN, "menuController", &MenuController::changeIndustryAndLogin},
      {IMEvent::CLOSE_APP, "menuController", &MenuController::closeApp},
      {IMEvent::CLOSE_APP_ACTION, "menuController", &MenuController::closeAppAction},
      {IMEvent::SHOW_TIAOKUAN_VIEW, "tiaoKuanController", &TiaoKuanController::showTiaoKuanView},
      {IMEvent::ADD_FRIEND, "userInfoManager", &UserInfoManager::addFriend},
      {IMEvent::CANCEL_NOTIFICATION, "notificationExtentionManager",
       &NotificationExtentionManager::clearAllNotification},
  };
  for (const Wire& wire : wires) {
    const auto* const listeners = Configuration::getListeners(wire.event);
    // An event without listeners ends the test here, before the pointer is used.
    ASSERT_TRUE(listeners) << wire.event.toStdString();
    // One matching listener is enough, so further listeners of the same event do no harm and their
    // order does not matter.
    EXPECT_TRUE(std::any_of(listeners->begin(), listeners->end(),
                            [&](const BusListener& listener) {
                              // Both parts must match in the same listener. The right bean with
                              // another of its functions fails, as does the right function
                              // registered for another bean.
                              return listener.targetId == wire.bean && listener.handler == wire.handler;
                            }))
        << wire.event.toStdString() << " -> " << wire.bean.toStdString();
  }
}

}  // namespace
}  // namespace velmora
