/*
 * Registers the view's class, the model and the screen's controller, which the framework links by
 * name.
 */
#include "events/MainScreenEvents.h"
#include "events/SettingsEvents.h"
#include "settings/SettingsConfig.h"
#include "settings/tab/SystemSettingView.h"
#include "ui/core/ViewClass.h"

namespace velmora {

void SettingsConfig::declareTab() {
  ViewClass::registerName("SystemSettingView", ViewClass::of<SystemSettingView>());
  // SHOW_SYSTEM_SETTING_VIEW has two listeners: the model registered here and the view, which
  // refreshes itself.
  bean<SystemSettingModel>("systemSettingModel")
      .with(&SystemSettingModel::userInfo, "userInfo")
      .with(&SystemSettingModel::vipUserInfo, "vipUserInfo")
      .with(&SystemSettingModel::zpUserInfo, "zpUserInfo")
      .with(&SystemSettingModel::updateManager, "updateManager")
      .on(IMEvent::SHOW_SYSTEM_SETTING_VIEW, &SystemSettingModel::showSystemSettingView)
      .on(IMEvent::SHOW_INVITE_VIEW, &SystemSettingModel::showInvitations)
      .on(SystemSettingEvent::OPEN_COMPANY, &SystemSettingModel::openCompany)
      .on(SystemSettingEvent::CHECK_UPDATE, &SystemSettingModel::checkUpdate);
  // The model is found by its bean name, so this string must change together with the one passed
  // to bean() above.
  bean<ScreenController>(SystemSettingView::CONTROLLER).with(&ScreenController::model, "systemSettingModel");
}

}  // namespace velmora
