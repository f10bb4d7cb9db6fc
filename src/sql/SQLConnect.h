#pragma once

#include "sql/SqlAccess.h"

namespace velmora {

// The two databases, in the folder of the application's data: the public one, which every account on the device shares,
// and that of the user who logged in last.
class SQLConnect {
 public:
  static SQLConnect& getInstance();

  void initSQLConnection_Public();
  // The name is the user's uid. With any other name the user's data are kept in memory only.
  void initSQLConnection_Private(const QString& name);

  const QString& file_PublicDB() const { return public_.file(); }
  const QString& file_PrivateDB() const { return private_.file(); }
  // Until a user's database was opened the private one is empty and in memory.
  SqlDatabase& sqlConnect_public() { return public_; }
  SqlDatabase& sqlConnect_private() { return private_; }

  // Closes the private database. The public one stays open.
  void closeSQLConnect() { private_.close(); }

 private:
  SQLConnect();
  static void open(SqlDatabase& database);

  SqlDatabase public_, private_;
};

// How table proxies reach their database.
inline SqlAccess publicTable(const char* errorLine = SqlAccess::ERROR_LINE) {
  return SqlAccess(SQLConnect::getInstance().sqlConnect_public(), errorLine);
}
inline SqlAccess userTable(const char* errorLine = SqlAccess::ERROR_LINE) {
  return SqlAccess(SQLConnect::getInstance().sqlConnect_private(), errorLine);
}

}  // namespace velmora
