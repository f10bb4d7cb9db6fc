/*
 * Wires up the reminder settings. The model gets its user records, managers and database by name,
 * and the controller gets the model. Showing the system settings makes the model check the stored
 * quiet hours, a flipped switch makes it store the change, and a third event opens the screen.
 */
#include "events/MainScreenEvents.h"
#include "settings/SettingsConfig.h"
#include "settings/SettingsPages.h"
#include "settings/reminders/MessageReminderModel.h"
#include "settings/reminders/MessageReminderView.h"

namespace velmora {

void SettingsConfig::declareReminders() {
  bean<MessageReminderModel>("messageReminderModel")
      .with(&MessageReminderModel::userInfo, "userInfo")
      .with(&MessageReminderModel::zpUserInfo, "zpUserInfo")
      .with(&MessageReminderModel::userInfoManager, "userInfoManager")
      .with(&MessageReminderModel::zpUserInfoManager, "zpUserInfoManager")
      .with(&MessageReminderModel::sqlManager, "sqlManager")
      .on(IMEvent::SHOW_SYSTEM_SETTING_VIEW, &MessageReminderModel::normaliseQuietHours)
      .on(MessageReminderEvent::REMINDER_SWITCHED, &MessageReminderModel::store);
  bean<ScreenController>("messageReminderViewController")
      .with(&ScreenController::model, "messageReminderModel")
      .on(IMEvent::SHOW_SETTINGVIEW_MESSAGEREMINDER, &ScreenController::open<MessageReminderView>);
}

}  // namespace velmora
