#include "sql/SQLControl.h"

#include "model/Config.h"
#include "sql/FileTrim.h"
#include "sql/SQLConnect.h"
#include "sql/SqlSentence.h"
#include "sql/proxy/ContactsProxy.h"

namespace velmora {

SQLControl& SQLControl::getInstance() {
  static SQLControl instance;
  return instance;
}

void SQLControl::initSQL_Public() {
  SQLConnect::getInstance().initSQLConnection_Public();
  initPublicDB();
}

void SQLControl::initSQL_Private(const QString& uid) {
  SQLConnect::getInstance().initSQLConnection_Private(uid);
  initPrivateDB();
}

void SQLControl::closeSQL_Private() {
  SQLConnect::getInstance().closeSQLConnect();
}

void SQLControl::initPublicDB() {
  publicTable("%2").attempt([](SqlDatabase& database) { return database.createTables(), true; });
}

void SQLControl::initPrivateDB() {
  userTable("initPrivateDB SQLError :%1").attempt([](SqlDatabase& database) { return database.createTables(), true; });
  // Delete old rows. Most tables keep the rows with the highest rowids, since the stored times may come from a wrong
  // clock. The times in velmorateammsgs come from the server, so this table keeps the latest rows.
  set_db_limit("contacts", "rowid", Config::MAX_CONTACTS_COUNT, ContactsProxy::UNREAD);
  set_db_limit("clientfootprint", "rowid", Config::MAX_CLIENTFOOTPRINT_COUNT);
  set_db_limit("pushnotify", "rowid", Config::MAX_PUSHNOTIFY_COUNT);
  userTable().write(SqlSentence::fewerStrangers, Config::MAX_STRANGER_COUNT);
  set_db_limit("imageassistant", "rowid", Config::MAX_IMGASSISTANT_COUNT);
  set_db_limit("velmorateammsgs", "datetime", Config::MAX_TEAMMSG_COUNT);
  set_db_limit("userrecommend", "rowid", Config::MAX_USERRECOMMEND_COUNT);
  FileTrim::start();
}

void SQLControl::set_db_limit(const char* table, const char* column, int limit, const char* kept) {
  const std::string from = table, by = column;
  userTable().write("DELETE FROM " + from + " WHERE (" + kept + ") IS NOT TRUE AND " + by + " NOT IN (SELECT " + by +
                        " FROM " + from + " ORDER BY " + by + " DESC LIMIT ?)",
                    limit);
}

}  // namespace velmora
