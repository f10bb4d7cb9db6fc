#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct MarkRow {
  QString markname;
  bool isSet = false;
  SQL_ROW_AS("mark", "markname, bool", markname, isSet)
};

// The user's flags by name, for example for guides that were shown. A flag is set if it has a row, whatever its value.
class MarkProxy : public TableProxy<MarkProxy> {
 public:
  bool updataMark(const QString& keyName, bool isSet);
  // Returns true at the first call for a name and false at later ones, for example to show a guide only once. Returns
  // false if the flag cannot be stored: otherwise the guide would appear each time.
  bool markOnce(const QString& keyName) { return selectMarkByKey(keyName).empty() && updataMark(keyName, false); }
  // Returns the flag's row; an empty list if it was never set.
  std::vector<MarkRow> selectMarkByKey(const QString& keyName);
};

}  // namespace velmora
