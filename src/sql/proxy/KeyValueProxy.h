#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct KeyValueRow {
  QString key;
  QString value;
  SQL_ROW("keyValue", key, value)
};

// The same table as CustomKeyValueProxy's, by which the recruiter's screens keep flags of what he has seen. All else
// goes through that one.
class KeyValueProxy : public TableProxy<KeyValueProxy> {
 public:
  bool insertData(const QString& key, const QString& value);
  // The key's row, or nothing.
  std::vector<KeyValueRow> selectValueByKey(const QString& key);

  // Leaves the key with this one row: older files may hold several.
  static void write(SqlDatabase& database, const QString& key, const QString& value);
};

}  // namespace velmora
