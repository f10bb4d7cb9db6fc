#include "sql/proxy/KeyValueProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool KeyValueProxy::insertData(const QString& key, const QString& value) {
  return userTable().attempt([&](SqlDatabase& database) { return write(database, key, value), true; });
}

std::vector<KeyValueRow> KeyValueProxy::selectValueByKey(const QString& key) {
  return userTable().rows<KeyValueRow>("WHERE key = ? ORDER BY rowid DESC LIMIT 1", key);
}

void KeyValueProxy::write(SqlDatabase& database, const QString& key, const QString& value) {
  SqlTransaction transaction(database);
  database.write("DELETE FROM keyValue WHERE key = ?", key);
  database.write("INSERT INTO keyValue(key, value) VALUES (?, ?)", key, value);
  transaction.commit();
}

}  // namespace velmora
