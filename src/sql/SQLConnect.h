#pragma once

#include "sql/SqlAccess.h"

namespace velmora {

// The two databases in the app's data folder: the public one, which all accounts on the device share, and the private
// one of the user who logged in last.
class SQLConnect {
 public:
  static SQLConnect& getInstance();

  void initSQLConnection_Public();
  // `name` is the user's uid. If it is not a valid uid, the private database is kept in memory only.
  void initSQLConnection_Private(const QString& name);

  const QString& file_PublicDB() const { return public_.file(); }
  const QString& file_PrivateDB() const { return private_.file(); }
  // Until a user's database is opened, the private one has no tables, so that nothing can be read or stored.
  SqlDatabase& sqlConnect_public() { return public_; }
  SqlDatabase& sqlConnect_private() { return private_; }

  void closeSQLConnect() { private_.close(); }

 private:
  SQLConnect();
  static void open(SqlDatabase& database);

  SqlDatabase public_, private_;
};

// Access to the two databases, for the table proxies and for other code that needs SQL or a transaction of its own.
inline SqlAccess publicTable(const char* errorLine = SqlAccess::ERROR_LINE) {
  return SqlAccess(SQLConnect::getInstance().sqlConnect_public(), errorLine);
}
inline SqlAccess userTable(const char* errorLine = SqlAccess::ERROR_LINE) {
  return SqlAccess(SQLConnect::getInstance().sqlConnect_private(), errorLine);
}

}  // namespace velmora
