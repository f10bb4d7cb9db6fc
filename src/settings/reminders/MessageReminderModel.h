#pragma once

#include "contacts/UserInfoManager.h"
#include "services/recruiter/ZPUserInfoManager.h"

namespace velmora {

struct ReminderSwitch {
  enum Kind { SOUND, VIBRATION, QUIET_HOURS, FOOTPRINTS, PHONE_LISTENER };

  Kind kind;
  bool on;
};

namespace MessageReminderEvent {
// Returns the switches that the merchant's trade has.
inline constexpr ReadRequest<Nothing, std::vector<ReminderSwitch>> GET_REMINDERS{"get_message_reminders"};
inline constexpr Event<ReminderSwitch> REMINDER_SWITCHED{"message_reminder_switched"};
}  // namespace MessageReminderEvent

// Stores how notifications alert the merchant, for example whether by sound. The settings are stored in the merchant's
// database and in UserInfo, where the notifications look them up. Most of them have a column in the database. Do not
// add a column for a new setting: store it with CustomKeyValueProxy.
class MessageReminderModel : public AbstractLogicModel {
 public:
  MessageReminderModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<ZPUserInfoManager> zpUserInfoManager;
  std::shared_ptr<SQLManager> sqlManager;

  // Replaces the stored quiet hours by the default ones, unless they have exactly three parts: a switch, a start and an
  // end.
  void normaliseQuietHours() { quietHours(); }
  void store(const ReminderSwitch& change);

 private:
  std::vector<ReminderSwitch> switches();
  QStringList quietHours();
  bool storeQuietHours(const QStringList& parts);
};

}  // namespace velmora
