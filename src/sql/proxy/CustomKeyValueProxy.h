#pragma once

#include "runtime/EventDispatcher.h"
#include "sql/proxy/KeyValueProxy.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

// The user's settings by key, and other small data that must be there after a restart, such as unsaved texts.
// KeyValueProxy uses the same table.
class CustomKeyValueProxy : public TableProxy<CustomKeyValueProxy>, public EventDispatcher {
 public:
  static constexpr char DBNAME[] = "keyValue";

  bool insert(const QString& key, const QString& value);
  // Returns null if there is no such key, or if the table cannot be read.
  QString select(const QString& key);
  // Returns the rows whose keys begin with the prefix; none if the table cannot be read.
  std::vector<KeyValueRow> selectAll(const QString& prefix);
  // Changes the value of an existing key. If the key is missing, stores nothing, but returns true.
  bool update(const QString& key, const QString& value);
  bool deleteInfo(const QString& key);

  // The next two functions change several keys at once. If one key cannot be changed, they return false, but may still
  // change the other keys.
  bool deleteInfos(const QStringList& keys);
  bool insertInfos(const std::vector<KeyValueRow>& pairs);
};

}  // namespace velmora
