#pragma once

#include "contacts/UserInfoManager.h"
#include "services/recruiter/ZPUserInfoManager.h"

namespace velmora {

// One switch of the message reminder.
struct ReminderSwitch {
  enum Kind { SOUND, VIBRATION, QUIET_HOURS, FOOTPRINTS, PHONE_LISTENER };

  Kind kind;
  bool on;
};

namespace MessageReminderEvent {
// Those that the merchant's trade has.
inline constexpr ReadRequest<Nothing, std::vector<ReminderSwitch>> GET_REMINDERS{"get_message_reminders"};
inline constexpr Event<ReminderSwitch> REMINDER_SWITCHED{"message_reminder_switched"};
}  // namespace MessageReminderEvent

// Keeps how notifications announce themselves: in the merchant's database, and in UserInfo, where they look it up. They
// have columns of their own; a new setting is a key and needs none.
class MessageReminderModel : public AbstractLogicModel {
 public:
  MessageReminderModel();

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<ZPUserInfo> zpUserInfo;
  std::shared_ptr<UserInfoManager> userInfoManager;
  std::shared_ptr<ZPUserInfoManager> zpUserInfoManager;
  std::shared_ptr<SQLManager> sqlManager;

  // Stored quiet hours that lack a part, or have one too many, give way to the fall-back.
  void normaliseQuietHours() { quietHours(); }
  void store(const ReminderSwitch& change);

 private:
  std::vector<ReminderSwitch> switches();
  QStringList quietHours();
  bool storeQuietHours(const QStringList& parts);
};

}  // namespace velmora
