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

// Reads and writes the local databases. All functions are synchronous, even those with a callback. Functions that write
// return false if something could not be stored; its former value is then kept. But a change to a row that does not
// exist returns true, and stores nothing.
class SQLManager : public AbstractLogicModel {
 public:
  using Friends = std::vector<std::shared_ptr<Friend>>;
  using SystemMessages = std::vector<std::shared_ptr<SystemMessage>>;

  // --- Opening
  void initSQL();
  // Opens the user's database, and closes that of the former user. Do not call it if the same user has only
  // reconnected: open screens are using the database.
  void initSQLDB(const QString& uid);

  // --- Before the login
  // Returns the accounts that this device remembers, the last saved first. Encrypted passwords are empty until their
  // key has arrived (see EncodeClass).
  std::vector<std::shared_ptr<UserLoginPanelData>> userinfo_get();
  // Saves an account, but resets its hasLoginView and industryId: the next successful login sets them again.
  // A new password to remember is stored once the key for encrypting it has arrived (see EncodeClass). Until then, an
  // encrypted former password stays, and an unencrypted one is deleted.
  bool userinfo_save(const UserLoginPanelData& data);
  QString guideinfo_get_version();
  bool guideinfo_save_version(const QString& version);
  // Replaces the stored list of IM servers.
  bool serverlist_save(const std::vector<ServerListRow>& entries);
  std::vector<ServerListRow> serverlist_get();

  // --- The user's profile and settings
  // Saves the row's values, except footprintTip, null texts and 0 in isopensound. A new user gets the default settings.
  bool localuser_insert(const LocaluserRow& row);
  std::optional<LocaluserRow> localuser_settingGet(const QString& uid);
  bool localuser_updata(const QString& column, const SqlValue& value);
  // Returns the quiet hours as three texts: "1" (on) or "-1" (off), their start and their end. Returns an empty list if
  // they cannot be read.
  QStringList setnotdisturb_get();
  // Takes the three texts of setnotdisturb_get(), joined by "|".
  bool setnotdisturb_update(const QString& value);

  // --- Contacts
  void team_get(std::function<void(Friends)> callback);
  bool team_save(const Friends& groups);
  void friend_get(std::function<void(Friends)> callback);
  // If a friend is already stored, null texts and zeros in the new record leave the stored values as they are. But
  // friend_search() then finds the friend only by the names in the new record, so set them all.
  bool friend_save(const Friends& friends);
  // Also removes the friends from the recent contacts.
  bool friend_delete(const Friends& friends);
  QStringList friend_search(const QString& text);
  QStringList searchString_get(const Friend& contact);
  void timestamp_get(std::function<void(TimestampData)> callback);
  bool timestamp_save(const TimestampData& data);
  void contacts_get(std::function<void(Friends)> callback);
  bool contacts_insert(const Friend& contact);
  // Stores the contact with the time and the preview of a new message. `unread` is the number of messages that are
  // unread now. `contact` itself stays as it is: set its time, preview and unread count afterwards, and only if this
  // and the transaction around it have succeeded.
  bool contacts_insert(const Friend& contact, const QString& time, const QString& preview, int unread);
  bool contacts_delete(const Friends& contacts);

  // --- Chat
  bool msglog_insert(const MsglogRow& message);
  // Returns the last messages with this contact, at most MAX_CHATMSG_COUNT (see Config.h), the oldest first.
  std::vector<MsglogRow> msglog_getByUid(const QString& uid);
  void msglog_getByCount(std::function<void(QMap<QString, std::vector<MsglogRow>>)> callback);
  std::vector<MsglogRow> msglog_getByMid(const QString& msgid);
  bool msglog_updateContentByMid(const QString& msgid, const QString& content);
  std::vector<ChatFastReplyRow> fastreply_get();
  bool fastreply_update(qint64 id, const QString& content);

  // --- Friend requests, visits and recommended customers
  // Visits and recommended customers are identified by their time. If a stored row has the same time,
  // footprint_insert() and pushNotify_insert() change the time in `data` to a later one.
  void friendrequest_get(std::function<void(SystemMessages)> callback);
  bool friendrequest_save(SystemMessage& message);  // sets message.id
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

  // --- Pictures that the user sends to their own computer
  std::vector<ImageAssistantRow> getImageAssistantByUid();
  bool insetImageAssistant(const ImgAssistantData& data);
  bool updateImageAssistant(const ImgAssistantData& data);
  // Also deletes the picture's file, unless another row still names it.
  bool deleteImageAssistant(const ImgAssistantData& data);

 private:
  QString _uid;  // the user whose database is open
};

}  // namespace velmora
