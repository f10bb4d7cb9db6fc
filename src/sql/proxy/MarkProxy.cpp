#include "sql/proxy/MarkProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool MarkProxy::updataMark(const QString& keyName, bool isSet) {
  return userTable().write("INSERT OR REPLACE INTO mark(markname, bool) VALUES (?, ?)", keyName, isSet);
}

std::vector<MarkRow> MarkProxy::selectMarkByKey(const QString& keyName) {
  return userTable().rows<MarkRow>("WHERE markname = ?", keyName);
}

}  // namespace velmora
