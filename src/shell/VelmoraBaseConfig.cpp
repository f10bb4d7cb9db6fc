/*
 * Wires the objects of the shell together by name. A bean is registered under a string, "with"
 * names the bean that goes into a public member, and "on" ties an event to a handler. Control then
 * passes mostly through events: SHOW_GUIDE_VIEW starts the guide controller, which sends
 * SHOW_LOGIN_VIEW, and the login controller hands the chosen account to the login manager. The
 * updateManager that the guide needs is declared in SettingsConfig::declareUpdate, so that
 * configuration is needed as well.
 */
#include "shell/VelmoraBaseConfig.h"

#include "contacts/ContactEvents.h"
#include "contacts/FriendTempInfoManager.h"
#include "desk/DeskEvents.h"
#include "events/ChatEvent.h"
#include "events/NewDay.h"
#include "events/NotificationEvents.h"
#include "events/OwnPostsEvents.h"
#include "events/SessionEvents.h"
#include "events/SettingsEvents.h"
#include "model/UserInfo.h"
#include "services/membership/MemberPosts.h"
#include "services/membership/VipInfoManager.h"
#include "shell/ShellEvents.h"
#include "shell/guide/GuideViewController.h"
#include "shell/login/LoginController.h"
#include "shell/main/InitDeskTabController.h"
#include "shell/main/MainInterfaceController.h"
#include "shell/mipush/MipushReceiveModel.h"
#include "shell/notices/NotificationManager.h"
#include "shell/notices/RescueNotice.h"
#include "shell/session/LoginDataController.h"
#include "shell/session/MainInterfaceModel.h"
#include "shell/session/MenuController.h"
#include "shell/sidemenu/MainVerticalTabController.h"
#include "shell/terms/TiaoKuanController.h"
#include "shell/workbench/BaseDeskViewController.h"
#include "sql/SqlHealth.h"
#include "ui/widgets/MenuExitSheet.h"

namespace velmora {

// The names are plain strings, so the compiler does not notice a misspelt or renamed one: change a
// name here together with each "with" that uses it. A bean may refer to one that is declared
// further down.
VelmoraBaseConfig::VelmoraBaseConfig() {
  // The three user beans hold the state that the managers, models and controllers below share.
  // They are declared without dependencies of their own.
  bean<UserInfo>("userInfo");
  bean<VipUserInfo>("vipUserInfo");
  bean<ZPUserInfo>("zpUserInfo");
  // Registering the manager is not what opens the databases for the guide:
  // GuideViewController::begin() calls initSQL(), and only after the data of an earlier app
  // version has been restored. Beans that get this manager must not read from it before then.
  bean<SQLManager>("sqlManager");

  // Memberships and the recruiter's profile
  bean<VIPBrokerManager>("vipBrokerManager");
  bean<MemberPosts>("memberPosts")
      .with(&MemberPosts::userInfo, "userInfo")
      .with(&MemberPosts::vipUserInfo, "vipUserInfo");
  // LOGIN_SUCC_COMPLETE also reaches mainInterfaceController and baseDeskViewController below, so
  // whoever sends it sets off three handlers from this configuration.
  bean<VipInfoManager>("vipInfoManager").on(IMEvent::LOGIN_SUCC_COMPLETE, &VipInfoManager::getVipUserinfo);
  bean<VipUserInfoManager>("vipUserInfoManager").with(&VipUserInfoManager::vipUserInfo, "vipUserInfo");
  bean<ZPUserInfoManager>("zpUserInfoManager")
      .with(&ZPUserInfoManager::userInfo, "userInfo")
      .with(&ZPUserInfoManager::zpUserInfo, "zpUserInfo");

  // Session
  bean<KeepLive>("keepLive");
  bean<KeepPollingTime>("keepPollingTime");
  bean<ServerIPManager>("serverIPManager").with(&ServerIPManager::sqlManager, "sqlManager");
  // The event carries a function that takes the answer. LoginController::onLogin sends it and goes
  // on to the login only when that function is called with true; without a call, a tap on the
  // login button leads to nothing.
  bean<NetworkCheckManager>("networkCheckManager").on(IMEvent::CHECK_NETWORK, &NetworkCheckManager::checkNetwork);
  bean<BreakHeavy>("breakHeavy")
      .with(&BreakHeavy::userInfo, "userInfo")
      .with(&BreakHeavy::keepLive, "keepLive")
      .with(&BreakHeavy::serverIPManager, "serverIPManager")
      .on(IMEvent::START_LISTENER_NETWORK, &BreakHeavy::socketErrorHandler);
  // Shared by loginManager and menuController, so a change to how a session is closed affects both
  // a login and the menu's actions. Its userInfoManager is declared only in the contacts part.
  bean<SessionCloser>("sessionCloser")
      .with(&SessionCloser::userInfoManager, "userInfoManager")
      .with(&SessionCloser::vipUserInfoManager, "vipUserInfoManager")
      .with(&SessionCloser::zpUserInfoManager, "zpUserInfoManager");
  // A login gets here in two ways: LoginController calls startLogin() directly with an account,
  // while other code sends LOGIN_START_LOGIN, which runs restartLogin().
  bean<LoginManager>("loginManager")
      .with(&LoginManager::userInfoManager, "userInfoManager")
      .with(&LoginManager::userInfo, "userInfo")
      .with(&LoginManager::vipUserInfo, "vipUserInfo")
      .with(&LoginManager::keepLive, "keepLive")
      .with(&LoginManager::keepPollingTime, "keepPollingTime")
      .with(&LoginManager::serverIPManager, "serverIPManager")
      .with(&LoginManager::sqlManager, "sqlManager")
      .with(&LoginManager::vipBrokerManager, "vipBrokerManager")
      .with(&LoginManager::zpUserInfoManager, "zpUserInfoManager")
      .with(&LoginManager::breakHeavy, "breakHeavy")
      .with(&LoginManager::sessionCloser, "sessionCloser")
      .on(IMEvent::LOGIN_START_LOGIN, &LoginManager::restartLogin);
  // LOGIN_RECONNECT runs announce() here and also reconnectHandler() of loginDataController, which
  // works on this same model. Look at both handlers before changing either.
  bean<MainInterfaceModel>("mainInterfaceModel")
      .with(&MainInterfaceModel::sqlManager, "sqlManager")
      .with(&MainInterfaceModel::userInfoManager, "userInfoManager")
      .with(&MainInterfaceModel::vipUserInfo, "vipUserInfo")
      .with(&MainInterfaceModel::loginManager, "loginManager")
      .with(&MainInterfaceModel::userInfo, "userInfo")
      .on(IMEvent::LOGIN_SET_DATA, &MainInterfaceModel::setLoginPanelData)
      .on(IMEvent::LOGIN_RECONNECT, &MainInterfaceModel::announce)
      .on(IMEvent::SHOW_SYSTEM_SETTING_VIEW, &MainInterfaceModel::settingsOpened)
      .on(NEW_DAY, &MainInterfaceModel::getRecommend);
  bean<LoginDataController>("loginDataController")
      .with(&LoginDataController::model, "mainInterfaceModel")
      .on(IMEvent::LOGIN_RECONNECT, &LoginDataController::reconnectHandler);
  // CLOSE_APP and CLOSE_APP_ACTION are separate events with separate handlers, so a sender has to
  // choose the right one.
  bean<MenuController>("menuController")
      .with(&MenuController::userInfo, "userInfo")
      .with(&MenuController::loginManager, "loginManager")
      .with(&MenuController::breakHeavy, "breakHeavy")
      .with(&MenuController::keepLive, "keepLive")
      .with(&MenuController::sessionCloser, "sessionCloser")
      .on(IMEvent::CHANGE_USER, &MenuController::changeUser)
      .on(IMEvent::CHANGE_INDUSTRY_AND_LOGIN, &MenuController::changeIndustryAndLogin)
      .on(IMEvent::CLOSE_APP, &MenuController::closeApp)
      .on(IMEvent::CLOSE_APP_ACTION, &MenuController::closeAppAction);

  // Contacts
  bean<UserInfoManager>("userInfoManager")
      .with(&UserInfoManager::notificationManager, "notificationExtentionManager")
      .with(&UserInfoManager::sqlManager, "sqlManager")
      .with(&UserInfoManager::userInfo, "userInfo")
      .on(IMEvent::ADD_FRIEND, &UserInfoManager::addFriend)
      .on(IMEvent::USER_STATUS_CHANGE, &UserInfoManager::userStatusChange);
  // Depends on userInfoManager, and is itself passed on to friendTempInfoManager together with
  // that same bean.
  bean<UserEventManager>("userEventManager")
      .with(&UserEventManager::userInfo, "userInfo")
      .with(&UserEventManager::userInfoManager, "userInfoManager")
      .on(IMEvent::START_LISTENER_AND_CHECK_DATA, &UserEventManager::startUserListener);
  bean<FriendTempInfoManager>("friendTempInfoManager")
      .with(&FriendTempInfoManager::userEventManager, "userEventManager")
      .with(&FriendTempInfoManager::userInfoManager, "userInfoManager");

  // Notifications and push messages
  bean<NotificationExtentionManager>("notificationExtentionManager")
      .with(&NotificationExtentionManager::userInfo, "userInfo")
      .on(IMEvent::CANCEL_NOTIFICATION, &NotificationExtentionManager::clearAllNotification);
  // Not the same bean as notificationExtentionManager, although the members are named alike: the
  // notificationManager member of UserInfoManager and of MainInterfaceController is filled with
  // notificationExtentionManager, that of LoginController with this one.
  bean<NotificationManager>("notificationManager");
  // Listens to an event of the database layer, so a rescue is told without the SQL code knowing
  // about notices.
  bean<RescueNotice>("rescueNotice").on(SqlHealth::RESCUED, &RescueNotice::tell);
  // Listens to SHOW_GUIDE_VIEW, the event that also starts the guide, so addListener() runs before
  // the login. The main screen gets this model too, and handles MIPUSH_CLICK.
  bean<MipushReceiveModel>("mipushReceiveModel")
      .with(&MipushReceiveModel::userInfo, "userInfo")
      .with(&MipushReceiveModel::zpUserInfo, "zpUserInfo")
      .on(IMEvent::SHOW_GUIDE_VIEW, &MipushReceiveModel::addListener);

  // Guide, login and main screen
  bean<GuideViewController>("guideViewController")
      .with(&GuideViewController::sqlManager, "sqlManager")
      .with(&GuideViewController::updateManager, "updateManager")
      .on(IMEvent::SHOW_GUIDE_VIEW, &GuideViewController::showGuideView);
  // SHOW_LOGIN_VIEW may lead to an automatic login instead of the form. LOGIN_FAIL and
  // BACK_TO_LOGIN_VIEW both end with a form that accepts input again, but only the latter closes
  // the pop-ups of the open screens.
  bean<LoginController>("loginController")
      .with(&LoginController::sqlManager, "sqlManager")
      .with(&LoginController::loginManager, "loginManager")
      .with(&LoginController::notificationManager, "notificationManager")
      .on(IMEvent::SHOW_LOGIN_VIEW, &LoginController::showLoginView)
      .on(IMEvent::LOGIN_FAIL, &LoginController::loginFail)
      .on(IMEvent::BACK_TO_LOGIN_VIEW, &LoginController::backToLoginView)
      .on(IMEvent::HIDE_LOGIN_VIEW, &LoginController::removeLoginWindow);
  bean<TiaoKuanController>("tiaoKuanController").on(IMEvent::SHOW_TIAOKUAN_VIEW, &TiaoKuanController::showTiaoKuanView);
  // BACK_TO_LOGIN_VIEW and LOGIN_FAIL share holdTaps(), because the login controller leaves the
  // screens of a merchant who was logged in below the form. LOGIN_SUCC_COMPLETE has a handler of
  // its own, changeTab().
  bean<MainInterfaceController>("mainInterfaceController")
      .with(&MainInterfaceController::userInfo, "userInfo")
      .with(&MainInterfaceController::vipUserInfo, "vipUserInfo")
      .with(&MainInterfaceController::zpUserInfo, "zpUserInfo")
      .with(&MainInterfaceController::mipushReceiveModel, "mipushReceiveModel")
      .with(&MainInterfaceController::notificationManager, "notificationExtentionManager")
      .with(&MainInterfaceController::userInfoManager, "userInfoManager")
      .on(IMEvent::SHOW_MAININTERFACE, &MainInterfaceController::showMainInterface)
      .on(MEMBERSHIP_TOLD, &MainInterfaceController::followMembership)
      .on(IMEvent::LOGIN_SUCC_COMPLETE, &MainInterfaceController::changeTab)
      .on(IMEvent::BACK_TO_LOGIN_VIEW, &MainInterfaceController::holdTaps)
      .on(IMEvent::LOGIN_FAIL, &MainInterfaceController::holdTaps)
      .on(IMEvent::SET_MAININTERFACE_TAB_INDEX, &MainInterfaceController::setTab)
      .on(IMEvent::SET_MAININTERFACE_TAB_FLAG, &MainInterfaceController::setTabFlag)
      .on(IMEvent::READ_MESSAGE, &MainInterfaceController::readNewsMessageHandler)
      .on(IMEvent::QUERT_MAININTERFACE_STATE, &MainInterfaceController::queryMainInterfaceState)
      .on(IMEvent::SHOW_DESK_VIEW_GUIDE, &MainInterfaceController::showDeskViewGuide)
      .on(IMEvent::MIPUSH_CLICK, &MainInterfaceController::checkMiPush);
  bean<InitDeskTabController>("initDeskTabController")
      .with(&InitDeskTabController::userInfo, "userInfo")
      .with(&InitDeskTabController::zpUserInfo, "zpUserInfo")
      .on(IMEvent::INIT_DESK_TAB, &InitDeskTabController::initDeskTabData);
  // Has no event here: checkInOffer gets it below, and is in turn passed to
  // baseDeskViewController.
  bean<CheckInCalls>("checkInCalls")
      .with(&CheckInCalls::userInfo, "userInfo")
      .with(&CheckInCalls::vipUserInfo, "vipUserInfo");
  bean<CheckInOffer>("checkInOffer")
      .with(&CheckInOffer::checkInCalls, "checkInCalls")
      .on(IMEvent::MAININTERFACE_ACTIVE, &CheckInOffer::mainInterfaceActive);
  // Ties a written-out string to the view class, for code that knows the class by name only.
  // Renaming the C++ class does not change the string.
  ViewClass::registerName("BaseDeskView", ViewClass::of<BaseDeskView>());
  // SHOW_BASE_DESK_TAB and NEW_DAY run the same handler, so showBaseDeskView() has to cope with
  // being called again while the desk is already there.
  bean<BaseDeskViewController>("baseDeskViewController")
      .with(&BaseDeskViewController::userInfo, "userInfo")
      .with(&BaseDeskViewController::vipUserInfo, "vipUserInfo")
      .with(&BaseDeskViewController::userInfoManager, "userInfoManager")
      .with(&BaseDeskViewController::vipBrokerManager, "vipBrokerManager")
      .with(&BaseDeskViewController::checkInOffer, "checkInOffer")
      .on(IMEvent::SHOW_BASE_DESK_TAB, &BaseDeskViewController::showBaseDeskView)
      .on(NEW_DAY, &BaseDeskViewController::showBaseDeskView)
      .on(OwnPostsEvent::POSTS_CHANGED, &BaseDeskViewController::askPostCount)
      .on(IMEvent::LOGIN_SUCC_COMPLETE, &BaseDeskViewController::getRecentInfo)
      .on(IMEvent::USER_STATUS_CHANGE, &BaseDeskViewController::statusImgJudge);

  // Side menu
  bean<MainVerticalTabModel>("mainVerticalTabModel").with(&MainVerticalTabModel::userInfo, "userInfo");
  // USER_STATUS_CHANGE also goes to userInfoManager and baseDeskViewController, so the side menu
  // and the desk each update their own status picture.
  bean<MainVerticalTabController>("mainVerticalTabController")
      .with(&MainVerticalTabController::model, "mainVerticalTabModel")
      .on(IMEvent::USER_STATUS_CHANGE, &MainVerticalTabController::statusImgJudge)
      .on(IMEvent::SHOW_MAININTERFACE, &MainVerticalTabController::showUserName);
}

}  // namespace velmora
