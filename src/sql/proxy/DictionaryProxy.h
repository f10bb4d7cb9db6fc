#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct DictionaryRow {
  QString key1;
  QString key2;
  QString value;
  QString version;
  SQL_ROW("dictionary", key1, key2, value, version)
};

// The dictionaries of the post forms, such as the districts of a city, with their versions.
class DictionaryProxy : public TableProxy<DictionaryProxy> {
 public:
  bool replace(const QString& key1, const QString& key2, const QString& value, const QString& version);
  std::optional<DictionaryRow> select(const QString& key1, const QString& key2);
};

}  // namespace velmora
