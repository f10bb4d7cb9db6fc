#pragma once

#include <QtCore/QString>

namespace velmora {

class SqlDatabase;

// Opens the databases, makes their tables and trims those that grow. Nothing here fails for the caller: where a
// database cannot be used, the table proxies find nothing in it.
class SQLControl {
 public:
  static SQLControl& getInstance();

  void initSQL_Public();
  void initSQL_Private(const QString& uid);
  void closeSQL_Private();

  void initPublicDB();
  void initPrivateDB();

 private:
  // Keeps the rows whose value in the column is among the first ones in falling order, and those of the condition.
  void set_db_limit(const char* table, const char* column, int limit, const char* kept = "FALSE");
};

}  // namespace velmora
