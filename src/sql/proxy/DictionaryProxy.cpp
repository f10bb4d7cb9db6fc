#include "sql/proxy/DictionaryProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool DictionaryProxy::replace(const QString& key1, const QString& key2, const QString& value, const QString& version) {
  return userTable().attempt([&](SqlDatabase& database) {
    SqlTransaction transaction(database);
    database.write("DELETE FROM dictionary WHERE key1 = ? AND key2 = ?", key1, key2);
    database.write("INSERT INTO dictionary(key1, key2, value, version) VALUES (?, ?, ?, ?)", key1, key2, value,
                   version);
    transaction.commit();
    return true;
  });
}

std::optional<DictionaryRow> DictionaryProxy::select(const QString& key1, const QString& key2) {
  return userTable().row<DictionaryRow>("WHERE key1 = ? AND key2 = ?", key1, key2);
}

}  // namespace velmora
