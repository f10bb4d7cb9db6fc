#pragma once

#include "sql/SqlDatabase.h"

namespace velmora {

struct KeyValueRow {
  QString key;
  QString value;
  SQL_ROW("keyValue", key, value)
};

// The second name of CustomKeyValueProxy, under which the recruiter's screens keep flags that tell what has been shown.
// New code takes that one.
class KeyValueProxy {
 public:
  static KeyValueProxy& getInstance();

  bool insertData(const QString& key, const QString& value);
  // The key's row, or nothing.
  std::vector<KeyValueRow> selectValueByKey(const QString& key);

  // Leaves the key with this one row: older files may hold several.
  static void write(SqlDatabase& database, const QString& key, const QString& value);
};

}  // namespace velmora
