#pragma once

#include <QtCore/QString>

namespace velmora {

class SqlDatabase;

// Opens the databases, creates their tables and deletes old rows. Errors are only logged: a database that cannot be
// used seems to be empty.
class SQLControl {
 public:
  static SQLControl& getInstance();

  void initSQL_Public();
  void initSQL_Private(const QString& uid);
  void closeSQL_Private();

  void initPublicDB();
  void initPrivateDB();

 private:
  // Deletes the rows of a table, but keeps the `limit` rows with the highest values in the column, and also all rows
  // that meet the condition `kept`.
  void set_db_limit(const char* table, const char* column, int limit, const char* kept = "FALSE");
};

}  // namespace velmora
