#pragma once

#include "model/ClientRecommendData.h"
#include "model/Footprint.h"
#include "model/Friend.h"
#include "model/Pictures.h"
#include "model/SystemMessage.h"
#include "model/UserLoginPanelData.h"
#include "mvc/BeanBase.h"
#include "sql/proxy/ChatFastReplyProxy.h"
#include "sql/proxy/ImageAssistantProxy.h"
#include "sql/proxy/LocaluserProxy.h"
#include "sql/proxy/MsglogProxy.h"
#include "sql/proxy/ServerListProxy.h"

namespace velmora {

// The way to the local databases for the login, the contacts, the chat, the message hub and the settings. Everything is
// done when a call returns, callbacks included. A call that writes tells whether it did; what went wrong is in the
// debug log, and the data are then as they were before.
class SQLManager : public AbstractLogicModel {
 public:
  using Friends = std::vector<std::shared_ptr<Friend>>;
  using SystemMessages = std::vector<std::shared_ptr<SystemMessage>>;

  // --- Opening
  void initSQL();
  // Called after each login, also one that only reconnects.
  void initSQLDB(const QString& uid);

  // --- Before the login
  // The accounts that this device remembers, the last saved first. Their passwords are empty while EncodeClass has no
  // key.
  std::vector<std::shared_ptr<UserLoginPanelData>> userinfo_get();
  // Without a key a password that is to be remembered follows when the safe gives one; until then, the one that was
  // stored before stays.
  bool userinfo_save(const UserLoginPanelData& data);
  QString guideinfo_get_version();
  bool guideinfo_save_version(const QString& version);
  // The entries' ip and port take the place of what was stored.
  bool serverlist_save(const std::vector<ServerListRow>& entries);
  std::vector<ServerListRow> serverlist_get();

  // --- The user's profile and settings
  // Writes the row's texts that are not null, and isopensound unless it is 0. A new user gets the default settings.
  bool localuser_insert(const LocaluserRow& row);
  std::optional<LocaluserRow> localuser_settingGet(const QString& uid);
  bool localuser_updata(const QString& column, const SqlValue& value);
  // Whether quiet hours are on ("1" or "-1"), their start and their end. Empty when they cannot be read.
  QStringList setnotdisturb_get();
  // The same three joined by "|".
  bool setnotdisturb_update(const QString& value);

  // --- Contacts
  void team_get(std::function<void(Friends)> callback);
  bool team_save(const Friends& groups);
  void friend_get(std::function<void(Friends)> callback);
  // Of a friend who is stored already, null texts and zeros leave the stored values as they are.
  bool friend_save(const Friends& friends);
  // Also takes them off the recent contacts.
  bool friend_delete(const Friends& friends);
  QStringList friend_search(const QString& text);
  QStringList searchString_get(const Friend& contact);
  void timestamp_get(std::function<void(TimestampData)> callback);
  bool timestamp_save(const TimestampData& data);
  void contacts_get(std::function<void(Friends)> callback);
  bool contacts_insert(const Friend& contact);
  // With the time and the preview of a message that the contact does not tell of yet, and how many are unread with it.
  bool contacts_insert(const Friend& contact, const QString& time, const QString& preview, int unread);
  bool contacts_delete(const Friends& contacts);

  // --- Chat
  bool msglog_insert(const MsglogRow& message);
  // The last messages with this contact, the oldest of them first.
  std::vector<MsglogRow> msglog_getByUid(const QString& uid);
  void msglog_getByCount(std::function<void(QMap<QString, std::vector<MsglogRow>>)> callback);
  std::vector<MsglogRow> msglog_getByMid(const QString& msgid);
  bool msglog_updateContentByMid(const QString& msgid, const QString& content);
  std::vector<ChatFastReplyRow> fastreply_get();
  bool fastreply_update(qint64 id, const QString& content);

  // --- Message hub. What is known by its time is moved to the next free millisecond when it is stored.
  void friendrequest_get(std::function<void(SystemMessages)> callback);
  bool friendrequest_save(SystemMessage& message);  // gives it its id
  bool friendrequest_delete(const SystemMessages& messages);
  bool friendrequest_update(qint64 id, const QString& column, const SqlValue& value);
  bool footprint_insert(RemindData& data);
  std::vector<RemindData> footprint_get();
  bool footprint_update(const QString& time, const QString& column, const SqlValue& value);
  bool pushNotify_insert(ClientRecommendData& data);
  bool pushNotify_del(qint64 time);
  std::vector<ClientRecommendData> pushNotify_get();
  bool pushNotify_update(qint64 time, const QString& column, const SqlValue& value);
  bool integrityHouse_insert(const IntegrityHouseData& data);
  std::optional<IntegrityHouseData> integrityHouse_get();

  // --- Picture assistant
  std::vector<ImageAssistantRow> getImageAssistantByUid();
  bool insetImageAssistant(const ImgAssistantData& data);
  bool updateImageAssistant(const ImgAssistantData& data);
  // The file goes with the last row that names it.
  bool deleteImageAssistant(const ImgAssistantData& data);

 private:
  QString _uid;  // whose database is open
};

}  // namespace velmora
