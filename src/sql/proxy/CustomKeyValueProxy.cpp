#include "sql/proxy/CustomKeyValueProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool CustomKeyValueProxy::insert(const QString& key, const QString& value) {
  return userTable("insert SQLError: %1").attempt([&](SqlDatabase& database) {
    return KeyValueProxy::write(database, key, value), true;
  });
}

QString CustomKeyValueProxy::select(const QString& key) {
  const auto row = userTable("select SQLError: %1").row<KeyValueRow>("WHERE key = ? ORDER BY rowid DESC", key);
  return row ? row->value : QString();
}

std::vector<KeyValueRow> CustomKeyValueProxy::selectAll(const QString& prefix) {
  return userTable("select SQLError: %1")
      .rows<KeyValueRow>("WHERE substr(key, 1, length(?)) = ? ORDER BY rowid", prefix, prefix);
}

bool CustomKeyValueProxy::update(const QString& key, const QString& value) {
  return userTable("update SQLError: %1").write("UPDATE keyValue SET value = ? WHERE key = ?", value, key);
}

bool CustomKeyValueProxy::deleteInfo(const QString& key) {
  return userTable("deleteInfo SQLError: %1").write("DELETE FROM keyValue WHERE key = ?", key);
}

bool CustomKeyValueProxy::deleteInfos(const QStringList& keys) {
  return userTable("deleteInfos SQLError: %1").attempt([&](SqlDatabase& database) {
    SqlTransaction transaction(database);
    bool all = true;
    for (const QString& key : keys) all = deleteInfo(key) && all;
    transaction.commit();
    return all;
  });
}

bool CustomKeyValueProxy::insertInfos(const std::vector<KeyValueRow>& pairs) {
  return userTable("insertInfos SQLError: %1").attempt([&](SqlDatabase& database) {
    SqlTransaction transaction(database);
    bool all = true;
    for (const auto& pair : pairs) all = insert(pair.key, pair.value) && all;
    transaction.commit();
    return all;
  });
}

}  // namespace velmora
