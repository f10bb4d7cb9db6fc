#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct KeyValueRow {
  QString key;
  QString value;
  SQL_ROW("keyValue", key, value)
};

// The flags of the recruiter's screens, for example that a guide was shown. For everything else use
// CustomKeyValueProxy, which works on the same table.
class KeyValueProxy : public TableProxy<KeyValueProxy> {
 public:
  bool insertData(const QString& key, const QString& value);
  // Returns the key's row; an empty list if there is none.
  std::vector<KeyValueRow> selectValueByKey(const QString& key);

  // Writes the key's value, and deletes all its former rows: older files may have several.
  static void write(SqlDatabase& database, const QString& key, const QString& value);
};

}  // namespace velmora
