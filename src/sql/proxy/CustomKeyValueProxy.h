#pragma once

#include "runtime/EventDispatcher.h"
#include "sql/proxy/KeyValueProxy.h"
#include "sql/proxy/TableProxy.h"

namespace velmora {

// Settings of the user by key. KeyValueProxy is another door to the same table.
class CustomKeyValueProxy : public TableProxy<CustomKeyValueProxy>, public EventDispatcher {
 public:
  static constexpr char DBNAME[] = "keyValue";

  bool insert(const QString& key, const QString& value);
  // Null when there is no such key.
  QString select(const QString& key);
  // Those whose keys begin so.
  std::vector<KeyValueRow> selectAll(const QString& prefix);
  // An absent key stays absent.
  bool update(const QString& key, const QString& value);
  bool deleteInfo(const QString& key);

  // Several keys at once. One that fails does not keep back the others.
  bool deleteInfos(const QStringList& keys);
  bool insertInfos(const std::vector<KeyValueRow>& pairs);
};

}  // namespace velmora
