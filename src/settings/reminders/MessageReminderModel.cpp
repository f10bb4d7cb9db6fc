/*
 * Reads and writes the merchant's reminder switches. A request for them builds the list from the
 * user records and the stored quiet hours. A change goes the other way: it is written to its
 * store, then saveSystemSetting() gets a row with the changed column. The quiet hours are one text
 * of three parts, so flipping their switch reads the whole text and writes it back.
 */
#include "settings/reminders/MessageReminderModel.h"

#include "events/Reports.h"
#include "ui/alerts/Hints.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// The first three values are positions in the stored quiet hours; QUIET_PARTS is their number, and
// so the size of a valid list.
enum QuietHoursPart { QUIET_FLAG, QUIET_START, QUIET_END, QUIET_PARTS };
constexpr char PHONE_LISTENER_OFF_REPORT[] = "phonelistener_settingcancel_click";

}  // namespace

MessageReminderModel::MessageReminderModel() {
  serve(MessageReminderEvent::GET_REMINDERS, &MessageReminderModel::switches);
}

std::vector<ReminderSwitch> MessageReminderModel::switches() {
  std::vector<ReminderSwitch> switches{{ReminderSwitch::SOUND, userInfo->soundSwitch == 1},
                                       {ReminderSwitch::VIBRATION, userInfo->vibrateSwitch == 1},
                                       {ReminderSwitch::QUIET_HOURS, quietHours()[QUIET_FLAG] == "1"}};
  if (userInfo->industryId == BaseIdentityChooseType::CAR)
    switches.push_back({ReminderSwitch::FOOTPRINTS, userInfo->footprintTip == 1});
  if (userInfo->industryId == BaseIdentityChooseType::ZP && zpUserInfo->userType != ZPUserType::NotZPUser)
    switches.push_back({ReminderSwitch::PHONE_LISTENER, zpUserInfo->zpPhoneListenerSwitch == 1});
  return switches;
}

QStringList MessageReminderModel::quietHours() {
  if (const QStringList stored = sqlManager->setnotdisturb_get(); stored.size() == QUIET_PARTS) return stored;
  const QStringList fallback{"1", "08:00", "20:00"};
  // Storing the fallback at once means that later reads find three parts again.
  storeQuietHours(fallback);
  return fallback;
}

bool MessageReminderModel::storeQuietHours(const QStringList& parts) {
  LocaluserRow row;
  row.quietHours = parts.join('|');
  userInfoManager->saveSystemSetting(row);
  return sqlManager->setnotdisturb_update(row.quietHours);
}

void MessageReminderModel::store(const ReminderSwitch& change) {
  // Off is stored as -1, not 0. The reading side compares with 1, so any other value shows as off.
  const int value = change.on ? 1 : -1;
  const QString text = QString::number(value);
  LocaluserRow row;
  bool isStored = false;
  QString report;
  switch (change.kind) {
    case ReminderSwitch::SOUND:
      // The assignment inside the call fills the row and passes the same value to the database, so
      // the two cannot differ.
      isStored = sqlManager->localuser_updata("isopensound", row.isopensound = value);
      report = ReportLogData::MESSAGEREMINDER_SOUND_CLICK;
      break;
    case ReminderSwitch::VIBRATION:
      isStored = sqlManager->localuser_updata("reserve1", row.vibration = text);
      report = ReportLogData::MESSAGEREMINDER_VIBRATION_CLICK;
      break;
    case ReminderSwitch::FOOTPRINTS:
      isStored = sqlManager->localuser_updata("reserve4", row.footprintTip = text);
      report = ReportLogData::MESSAGEREMINDER_VIBRATION_CLICK;  // footprints have no report key of their own
      break;
    case ReminderSwitch::QUIET_HOURS:
      // Only the flag is replaced: switching off "1|08:00|20:00" stores "-1|08:00|20:00".
      isStored = storeQuietHours(QStringList(text) + quietHours().mid(QUIET_START));
      report = ReportLogData::MESSAGEREMINDER_DISTURB_CLICK;
      break;
    case ReminderSwitch::PHONE_LISTENER:
      isStored = zpUserInfoManager->setPhoneListenerValue(change.on);
      if (!change.on) report = ReportLogData::withType(PHONE_LISTENER_OFF_REPORT, zpUserInfo->userType);
      break;
  }
  // This also runs if the database write failed, which is why the warning below says that the
  // setting holds for this login. For quiet hours and the phone listener the row is still empty
  // here, as they are saved in their cases above.
  userInfoManager->saveSystemSetting(row);
  if (!report.isEmpty()) ReportLog::report(report);
  if (!isStored) showWarning("保存失败，该设置只在本次登录中有效");
}

}  // namespace velmora
