/*
 * Converts between the app's data objects and the rows of the tables, and bundles related writes
 * into transactions. initSQL() opens the public database; initSQLDB() then switches the private
 * one to a user, whose uid stays in _uid for later calls. Methods with a callback call it before
 * they return. The one step that may happen later is in userinfo_save(), which stores a password
 * once its key has arrived. In several of the saving methods a null text or a zero means "not
 * given", and the column is left out of the write.
 */
#include "sql/SQLManager.h"

#include <QtCore/QFile>
#include <QtCore/QUrl>
#include <ranges>

#include "model/Config.h"
#include "runtime/Clock.h"
#include "runtime/DLogger.h"
#include "sql/EncodeClass.h"
#include "sql/SQLConnect.h"
#include "sql/SQLControl.h"
#include "sql/StringToPinYin.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/ContactsProxy.h"
#include "sql/proxy/FriendProxy.h"
#include "sql/proxy/FriendrequestProxy.h"
#include "sql/proxy/GuideInfoProxy.h"
#include "sql/proxy/IntegrityHouseProxy.h"
#include "sql/proxy/PushNotifyProxy.h"
#include "sql/proxy/SetNotDisturbProxy.h"
#include "sql/proxy/TeamProxy.h"
#include "sql/proxy/TimestampProxy.h"
#include "sql/proxy/UserinfoProxy.h"

namespace velmora {

namespace {

// The first text is only a marker and is not meant for the user. It has to stay first, because
// fastreply_get() drops the first row.
constexpr const char* FAST_REPLIES[] = {
    "默认数据，标记用，不可删除",
    "您好，请问有什么可以帮助您？",
    "货真价实，不还价的哦：）",
    "您来晚一步了，不过我们还有其他选择。",
};

// Reads only the uid of a message, so that the chat partners can be listed without loading the
// contents.
struct Party {
  QString uid;
  SQL_ROW("msglog", uid)
};

QStringList uidsOf(const SQLManager::Friends& friends) {
  QStringList uids;
  for (const auto& one : friends) uids += one->uid;
  return uids;
}

// Converts a row of the friends or of the recent contacts.
template <class Row>
std::shared_ptr<Friend> toFriend(const Row& row) {
  // Both kinds of row use the same member names for these fields. What only a recent contact has,
  // such as the preview and the unread count, is added by contacts_get().
  auto one = std::make_shared<Friend>();
  one->uid = row.uid;
  one->tid = row.tid;
  one->setAccount(row.account);
  one->monicker = row.monicker;
  one->validated = row.validated;
  one->setNickName(row.nickname);
  one->timestamp = row.timestamp_friend;
  one->businessData = row.businessData;
  return one;
}

std::shared_ptr<UserLoginPanelData> toLogin(const UserinfoRow& row) {
  auto login = std::make_shared<UserLoginPanelData>();
  login->account = row.account;
  // This is empty if the password is encrypted and the key has not arrived yet, so a login read
  // too early lacks its password.
  login->password = EncodeClass::decode(row.password);
  login->isRememberPassword = row.isrememberpassword;
  login->isInvisibleLogin = row.isinvisiblelogin;
  // Anything but "0" counts as true, even an empty text.
  login->hasLoginView = row.hasLoginView != "0";
  // Without a stored trade, the default of UserLoginPanelData stays in place.
  if (!row.industryId.isEmpty()) login->industryId = row.industryId.toInt();
  return login;
}

std::shared_ptr<SystemMessage> toSystemMessage(const FriendrequestRow& row) {
  auto message = std::make_shared<SystemMessage>();
  message->id = row.id;
  // A 0 means that no type was stored, as friendrequest_save() leaves out a type of 0. The default
  // of SystemMessage then remains.
  if (row.type != 0) message->type = row.type;
  message->fromUid = row.fromuid;
  message->note = row.note;
  message->title = row.title;
  message->addState = row.addstate;
  message->ackVal = row.ackval.toInt();
  message->rejectReason = row.rejectreason;
  message->account = row.account;
  message->showname = row.showname;
  message->recvTime = row.time_friendrequest;
  // toInt() also returns 0 for an empty or non-numeric text, and in that case the default remains
  // as well.
  if (const int mark = row.markread.toInt(); mark != 0) message->markread = mark;
  message->picUrl = row.picUrl;
  message->linkUrl = row.linkUrl;
  return message;
}

// Replaces all rows of a table. If one of them cannot be added, leaves the table as it was and returns false.
template <class Entries, class Add>
bool replaceAll(const SqlAccess& access, const char* table, const Entries& entries, Add add) {
  return access.attempt([&](SqlDatabase& database) {
    // Returning before commit() abandons the transaction, which brings the deleted rows back. For
    // this, `add` must write to the same database as `access`; rows written elsewhere would not be
    // undone.
    SqlTransaction transaction(database);
    // SQL cannot bind a table name as a parameter, so `table` must be a fixed name from the code.
    database.write(SqlDatabase::join({"DELETE FROM ", table}));
    for (const auto& entry : entries)
      if (!add(entry)) return false;
    transaction.commit();
    return true;
  });
}

}  // namespace

// --- Opening

void SQLManager::initSQL() {
  SQLControl::getInstance().initSQL_Public();
}

void SQLManager::initSQLDB(const QString& uid) {
  // The former user's database is closed before _uid changes, so that the uid and the open
  // database belong together.
  SQLControl::getInstance().closeSQL_Private();
  _uid = uid;
  SQLControl::getInstance().initSQL_Private(uid);
  // The default replies are added only to an empty table, so replies that the user has edited
  // survive the next login.
  if (userTable().number("SELECT count(*) FROM chatfastreply") != 0) return;
  replaceAll(userTable(), "chatfastreply", FAST_REPLIES,
             [](const char* reply) { return ChatFastReplyProxy::getInstance().insert_chatfastreply(reply); });
}

// --- Before the login

std::vector<std::shared_ptr<UserLoginPanelData>> SQLManager::userinfo_get() {
  std::vector<std::shared_ptr<UserLoginPanelData>> logins;
  for (const auto& row : UserinfoProxy::getInstance().check_userinfo()) logins.push_back(toLogin(row));
  return logins;
}

bool SQLManager::userinfo_save(const UserLoginPanelData& data) {
  UserinfoRow row;
  row.account = data.account;
  row.time = Clock::instance().now();
  row.isrememberpassword = data.isRememberPassword;
  row.isinvisiblelogin = data.isInvisibleLogin;
  UserinfoProxy& table = UserinfoProxy::getInstance();
  if (data.isRememberPassword) {
    row.password = EncodeClass::encode(data.password);
    // Without the key, the new password cannot be encrypted. Then the stored one stays if it is encrypted. It is
    // deleted if decode() can read it without the key: an older version has stored it unencrypted.
    const QString former = table.passwordOf(row.account);
    // Two examples without a key: a former text that begins with the marker decodes to "" and is
    // kept, while "MTIz" decodes to "123" and is dropped, leaving an empty password in the row.
    if (row.password.isEmpty() && EncodeClass::decode(former).isEmpty()) row.password = former;
    // While the store is being asked there is no key, so the callback is queued and runs after the
    // row below has been written. It holds copies of the account and the password, since `data`
    // may be gone by then.
    if (EncodeClass::isAsking())
      EncodeClass::whenReady(bound([&table, account = row.account, password = data.password.value()] {
        // If the key could not be had, encode() returns "" and the row stays as it was saved.
        if (const QString sealed = EncodeClass::encode(password); !sealed.isEmpty())
          table.updatePassword(account, sealed);
      }));
  }
  return table.updata_userinfo(row);
}

QString SQLManager::guideinfo_get_version() {
  return GuideInfoProxy::getInstance().getGuidInfoVersion();
}

bool SQLManager::guideinfo_save_version(const QString& version) {
  // An empty version is refused, so it cannot overwrite the stored one.
  return !version.isEmpty() && GuideInfoProxy::getInstance().updateGuideInfo(version);
}

bool SQLManager::serverlist_save(const std::vector<ServerListRow>& entries) {
  // The time is taken once, so that all servers of a list carry the same one.
  const qint64 now = Clock::instance().now();
  return replaceAll(publicTable(), "serverlist", entries, [&](const ServerListRow& entry) {
    return ServerListProxy::getInstance().insert_serverlist(
        {{"ip", entry.ip}, {"port", entry.port}, {"time_serverlist", now}, {"reserve1", entry.source}});
  });
}

std::vector<ServerListRow> SQLManager::serverlist_get() {
  return ServerListProxy::getInstance().check_serverlist();
}

// --- The user's profile and settings

bool SQLManager::localuser_insert(const LocaluserRow& row) {
  if (row.uid.isEmpty()) return false;
  SqlFields fields = {{"uid", row.uid}};
  // A null text is left out of the write, but an empty one is written and so clears the value. The
  // three reserve columns hold the vibration, the quiet hours and the real name.
  for (const auto& [column, text] : {std::pair("account", row.account), std::pair("nickname", row.nickname),
                                     std::pair("signature", row.signature), std::pair("reserve1", row.vibration),
                                     std::pair("reserve2", row.quietHours), std::pair("reserve3", row.realName)})
    if (!text.isNull()) fields.emplace_back(column, text);
  // Here 0 means "not given" and is not written. localuser_updata() can write any value, 0
  // included.
  if (row.isopensound != 0) fields.emplace_back("isopensound", row.isopensound);
  return LocaluserProxy::getInstance().updata_localuser(row.uid, fields);
}

std::optional<LocaluserRow> SQLManager::localuser_settingGet(const QString& uid) {
  return LocaluserProxy::getInstance().settingGet_localuser(uid);
}

bool SQLManager::localuser_updata(const QString& column, const SqlValue& value) {
  // The row is found by the uid from initSQLDB(), so that call has to come first.
  return userTable().update<LocaluserRow>({{column, value}}, "uid", _uid);
}

QStringList SQLManager::setnotdisturb_get() {
  const auto hours = SetNotDisturbProxy::getInstance().check_setnotdisturb();
  // "a|b" gives two entries. A stored empty text gives a list with one empty entry, whereas a
  // missing row gives an empty list.
  return hours ? hours->split("|") : QStringList();
}

bool SQLManager::setnotdisturb_update(const QString& value) {
  return SetNotDisturbProxy::getInstance().update_setnotdisturb(value);
}

// --- Contacts

void SQLManager::team_get(std::function<void(Friends)> callback) {
  Friends groups;
  // A group is represented by a Friend of which only the tid and the name to show are set.
  for (const auto& row : TeamProxy::getInstance().check_GroupList()) {
    groups.push_back(std::make_shared<Friend>());
    groups.back()->tid = row.tid;
    groups.back()->showName = row.showname;
  }
  callback(std::move(groups));
}

bool SQLManager::team_save(const Friends& groups) {
  // The given list replaces the stored one entirely, so an empty list clears the table.
  return replaceAll(userTable(), "team", groups, [](const std::shared_ptr<Friend>& group) {
    return TeamProxy::getInstance().updata_team(group->tid, group->showName);
  });
}

void SQLManager::friend_get(std::function<void(Friends)> callback) {
  DLogger::log("friend_get 查询好友");
  Friends friends;
  for (const auto& row : FriendProxy::getInstance().check_FriendsList()) friends.push_back(toFriend(row));
  callback(std::move(friends));
}

bool SQLManager::friend_save(const Friends& friends) {
  return userTable().attempt([&](SqlDatabase& database) {
    SqlTransaction transaction(database);
    // Unlike in replaceAll(), one failed friend does not undo the others. The rest is committed,
    // and the result false tells that at least one is missing.
    bool all = true;
    for (const auto& one : friends) {
      // An entry without a uid is skipped and does not count as a failure.
      if (one->uid.isEmpty()) continue;
      // The leading comma makes every part begin after a comma, the first one too. With no
      // monicker, the text is a comma, the nickname's pinyin, a comma, the nickname, a comma and
      // the account.
      SqlFields fields = {{"uid", one->uid}, {"searchstring", "," + searchString_get(*one).join(",")}};
      // Numbers that are 0 and texts that are null are left out, so incomplete data from the
      // caller does not overwrite these columns.
      for (const auto& [column, number] :
           {std::pair("tid", qint64(one->tid)), std::pair("validated", qint64(one->validated)),
            std::pair("timestamp_friend", qint64(one->timestamp))})
        if (number != 0) fields.emplace_back(column, number);
      for (const auto& [column, text] : {std::pair("account", one->account()), std::pair("nickname", one->nickName()),
                                         std::pair("monicker", one->monicker)})
        if (!text.isNull()) fields.emplace_back(column, text);
      if (!one->businessData.isEmpty()) fields.emplace_back("reserve3", one->businessData);
      // The update stands before `&& all`, so it runs for each remaining friend even after one has
      // failed.
      all = FriendProxy::getInstance().updata_friend(one->uid, fields) && all;
      // SQLite may roll back a whole transaction by itself after a serious error, such as a full
      // disk. The following rows would then be written outside of any transaction, so the loop
      // ends here.
      if (!transaction.isAlive()) return false;
    }
    transaction.commit();
    return all;
  });
}

bool SQLManager::friend_delete(const Friends& friends) {
  // A deleted friend also leaves the recent contacts. This result is kept in a variable, so the
  // second deletion runs even if the first one failed.
  const bool contacts = contacts_delete(friends);
  return FriendProxy::getInstance().delete_Friend(uidsOf(friends)) && contacts;
}

QStringList SQLManager::friend_search(const QString& text) {
  return FriendProxy::getInstance().search_friend(text);
}

// Returns up to five parts in a fixed order: pinyin and text of the nickname, the same for the
// monicker, then the account. Empty names and an empty account add nothing, so the list may be
// empty.
QStringList SQLManager::searchString_get(const Friend& contact) {
  constexpr int SEARCHED = 200;  // only so many characters of a name are searched, since a name may have any length
  QStringList parts;
  for (const QString& name : {contact.nickName().left(SEARCHED), contact.monicker.left(SEARCHED)})
    if (!name.isEmpty()) parts += {StringToPinYin::getInstance().StringToPY(name), name};
  if (!contact.account().isEmpty()) parts += contact.account();
  return parts;
}

void SQLManager::timestamp_get(std::function<void(TimestampData)> callback) {
  auto& stamps = TimestampProxy::getInstance();
  TimestampData data;
  data.friends = stamps.chect_timestamp_friend();
  data.team = stamps.chect_timestamp_team();
  data.block = stamps.chect_timestamp_block();
  callback(data);
}

bool SQLManager::timestamp_save(const TimestampData& data) {
  auto& stamps = TimestampProxy::getInstance();
  // The results are collected first and combined at the end, so a failure with one stamp does not
  // stop the others from being stored.
  const bool friends = stamps.updata_timestamp_friend("friend", data.friends);
  const bool team = stamps.updata_timestamp_friend("team", data.team);
  return stamps.updata_timestamp_friend("block", data.block) && team && friends;
}

void SQLManager::contacts_get(std::function<void(Friends)> callback) {
  DLogger::log("contacts_get 查询最近联系人");
  Friends contacts;
  const qint64 now = Clock::instance().now();
  // With now = 1000 and the stored times 1200, 900, 1100 and 800, the contacts get 1000, 900, 900
  // and 800. The current time is the start value for the case that the very first contact lies in
  // the future.
  QString next = QString::number(now);
  for (const auto& row : ContactsProxy::getInstance().check_contacts(Config::MAX_CONTACTS_COUNT)) {
    const auto& contact = contacts.emplace_back(toFriend(row));
    // Replace a time in the future, which comes from a wrong clock, by the time of the contact above. So the contact
    // keeps its place when the list is sorted by time.
    if (row.messageTime.toLongLong() <= now) next = row.messageTime;
    contact->reserve1 = next;
    contact->recentChatMessage = row.preview;
    contact->msgNum = row.unread;
  }
  callback(std::move(contacts));
}

bool SQLManager::contacts_insert(const Friend& contact) {
  // Here reserve1 is the time of the last message, just as contacts_get() fills it.
  return contacts_insert(contact, contact.reserve1, contact.recentChatMessage, contact.msgNum);
}

bool SQLManager::contacts_insert(const Friend& contact, const QString& time, const QString& preview, int unread) {
  ContactsRow row;
  row.uid = contact.uid;
  row.tid = contact.tid;
  row.account = contact.account();
  row.nickname = contact.nickName();
  row.validated = contact.validated;
  row.monicker = contact.monicker;
  row.timestamp_friend = contact.timestamp;
  row.messageTime = time;
  row.preview = preview;
  row.businessData = contact.businessData;
  row.unread = unread;
  return ContactsProxy::getInstance().insert_contacts(row);
}

bool SQLManager::contacts_delete(const Friends& contacts) {
  return ContactsProxy::getInstance().delete_contacts(uidsOf(contacts));
}

// --- Chat

bool SQLManager::msglog_insert(const MsglogRow& message) {
  return MsglogProxy::getInstance().insert_msglog(message);
}

std::vector<MsglogRow> SQLManager::msglog_getByUid(const QString& uid) {
  return MsglogProxy::getInstance().check_msglog_from_uid(uid, Config::MAX_CHATMSG_COUNT);
}

void SQLManager::msglog_getByCount(std::function<void(QMap<QString, std::vector<MsglogRow>>)> callback) {
  QMap<QString, std::vector<MsglogRow>> all;
  // Grouping yields one row per chat partner. Each partner then gets a query of its own, so the
  // limit in msglog_getByUid() applies per partner and not to the whole log.
  for (const auto& party : userTable().rows<Party>("GROUP BY uid")) all[party.uid] = msglog_getByUid(party.uid);
  callback(std::move(all));
}

std::vector<MsglogRow> SQLManager::msglog_getByMid(const QString& msgid) {
  return MsglogProxy::getInstance().check_msglog_from_mid(msgid);
}

bool SQLManager::msglog_updateContentByMid(const QString& msgid, const QString& content) {
  return MsglogProxy::getInstance().msglog_updateContentByMid(msgid, content);
}

std::vector<ChatFastReplyRow> SQLManager::fastreply_get() {
  auto replies = ChatFastReplyProxy::getInstance().check_chatfastreply();
  // Drops the marker that initSQLDB() stored as the first reply. This relies on the rows coming in
  // the order of their insertion.
  if (!replies.empty()) replies.erase(replies.begin());
  return replies;
}

bool SQLManager::fastreply_update(qint64 id, const QString& content) {
  return ChatFastReplyProxy::getInstance().update_chatfastreply(id, content);
}

// --- Friend requests, visits and recommended customers

void SQLManager::friendrequest_get(std::function<void(SystemMessages)> callback) {
  SystemMessages messages;
  for (const auto& row : FriendrequestProxy::getInstance().check_friendrequest())
    messages.push_back(toSystemMessage(row));
  callback(std::move(messages));
}

bool SQLManager::friendrequest_save(SystemMessage& message) {
  // The time is written in any case. The fields below are added only if they are set, so the
  // others are left to the table.
  SqlFields fields = {{"time_friendrequest", message.recvTime}, {"reserve1", "-1"}};
  if (message.type != 0) fields.emplace_back("type", message.type);
  if (message.ackVal != 0) fields.emplace_back("ackval", message.ackVal);
  for (const auto& [column, text] :
       {std::pair("fromuid", message.fromUid), std::pair("note", message.note), std::pair("title", message.title),
        std::pair("addstate", message.addState), std::pair("rejectreason", message.rejectReason),
        std::pair("account", message.account), std::pair("showname", message.showname),
        std::pair("reserve2", message.picUrl), std::pair("reserve3", message.linkUrl)})
    if (!text.isNull()) fields.emplace_back(column, text);
  // The caller's message receives the id of its new row, which friendrequest_update() and
  // friendrequest_delete() need to find it again. An id of 0 means that nothing was stored.
  message.id = FriendrequestProxy::getInstance().insert_friendrequest(fields);
  return message.id != 0;
}

bool SQLManager::friendrequest_delete(const SystemMessages& messages) {
  std::vector<qint64> ids;
  for (const auto& message : messages) ids.push_back(message->id);
  return FriendrequestProxy::getInstance().delete_friendrequest(ids);
}

bool SQLManager::friendrequest_update(qint64 id, const QString& column, const SqlValue& value) {
  return FriendrequestProxy::getInstance().update_friendrequest(id, column, value);
}

bool SQLManager::footprint_insert(RemindData& data) {
  ClientFootprintRow row{0, data.fromUid, data.time, data.remindData, data.showName, data.markread};
  const bool stored = ClientFootprintProxy::getInstance().insert_Footprint(row);
  // footprint_update() finds a visit by its time, so the caller gets back the time that the row
  // has after the insertion.
  data.time = row.time;
  return stored;
}

std::vector<RemindData> SQLManager::footprint_get() {
  std::vector<RemindData> visits;
  for (const ClientFootprintRow& row : ClientFootprintProxy::getInstance().newest(Config::MAX_CLIENTFOOTPRINT_COUNT))
    visits.push_back({row.fromuid, row.time, row.remindata, row.showname, row.markread});
  return visits;
}

bool SQLManager::footprint_update(const QString& time, const QString& column, const SqlValue& value) {
  return ClientFootprintProxy::getInstance().update_Footprint(time, column, value);
}

bool SQLManager::pushNotify_insert(ClientRecommendData& data) {
  PushNotifyRow row{0, data.time, data.deadTime, data.recommendData, data.isPush};
  const bool stored = PushNotifyProxy::getInstance().insert_Notify(row);
  // The time is handed back because pushNotify_update() and pushNotify_del() use it to find the
  // offer.
  data.time = row.time;
  return stored;
}

bool SQLManager::pushNotify_del(qint64 time) {
  return PushNotifyProxy::getInstance().del_NotifyByTime(time);
}

std::vector<ClientRecommendData> SQLManager::pushNotify_get() {
  const auto rows = PushNotifyProxy::getInstance().check_Notify();
  std::vector<ClientRecommendData> offers;
  // The rows are read from the end, so the last one comes first. With a limit of 2, the rows a, b,
  // c give c and b.
  for (const auto& row : rows | std::views::reverse | std::views::take(Config::MAX_PUSHNOTIFY_COUNT))
    offers.push_back({row.time, row.deadtime, row.recommendata, row.ispush});
  return offers;
}

bool SQLManager::pushNotify_update(qint64 time, const QString& column, const SqlValue& value) {
  return PushNotifyProxy::getInstance().update_Notify(time, column, value);
}

bool SQLManager::integrityHouse_insert(const IntegrityHouseData& data) {
  return IntegrityHouseProxy::getInstance().insert_IntegrityHouse({0, data.time, data.houseList});
}

std::optional<IntegrityHouseData> SQLManager::integrityHouse_get() {
  const auto rows = IntegrityHouseProxy::getInstance().check_IntegrityHouse();
  if (rows.empty()) return {};
  // Only the last row counts; earlier ones are ignored.
  return IntegrityHouseData{rows.back().houselist, rows.back().time};
}

// --- Pictures that the user sends to their own computer

std::vector<ImageAssistantRow> SQLManager::getImageAssistantByUid() {
  if (_uid.isEmpty()) return {};
  auto rows = ImageAssistantProxy::getInstance().check();
  // Turns the stored address back into a path, the reverse of insetImageAssistant(). An entry that
  // is not a "file:" address is returned unchanged.
  for (ImageAssistantRow& row : rows)
    if (const QUrl address(row.img); address.isLocalFile()) row.img = address.toLocalFile();
  return rows;
}

bool SQLManager::insetImageAssistant(const ImgAssistantData& data) {
  // The table stores the picture's "file:" address, but `data` has its path.
  const QString address = QUrl::fromLocalFile(data.img).toString(QUrl::FullyEncoded);
  return ImageAssistantProxy::getInstance().insert({0, data.time, data.md5, data.uid, address, data.status});
}

bool SQLManager::updateImageAssistant(const ImgAssistantData& data) {
  // A record is found by its time together with the MD5, since several records may share the same
  // picture.
  return ImageAssistantProxy::getInstance().update(data.status, data.time, data.md5);
}

bool SQLManager::deleteImageAssistant(const ImgAssistantData& data) {
  ImageAssistantProxy& table = ImageAssistantProxy::getInstance();
  // The row goes first, because isUnused() has to judge by the rows that remain. If it cannot be
  // deleted, the picture stays too.
  if (!table.del(data.time, data.md5)) return false;
  // Succeeds if another record still uses the picture, if the file is already gone, or if it can
  // be removed now.
  return !table.isUnused(data.md5) || !QFile::exists(data.img.value()) || QFile::remove(data.img.value());
}

}  // namespace velmora
