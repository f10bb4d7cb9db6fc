#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct MarkRow {
  QString markname;
  bool isSet = false;
  SQL_ROW_AS("mark", "markname, bool", markname, isSet)
};

// Flags of the user by name, each set once: a guide page that has been shown, for one.
class MarkProxy : public TableProxy<MarkProxy> {
 public:
  bool updataMark(const QString& keyName, bool isSet);
  // True the first time that it is asked, once the mark is stored: a guide would else come each time.
  bool markOnce(const QString& keyName) { return selectMarkByKey(keyName).empty() && updataMark(keyName, false); }
  // The mark's row, or nothing when it was never written.
  std::vector<MarkRow> selectMarkByKey(const QString& keyName);
};

}  // namespace velmora
