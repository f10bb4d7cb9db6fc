#include "sql/proxy/TimestampProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool TimestampProxy::updata_timestamp_friend(const QString& type, quint32 value) {
  return userTable().write("INSERT OR REPLACE INTO timestamp(type, value) VALUES (?, ?)", type, value);
}

quint32 TimestampProxy::version(const QString& type) {
  return quint32(userTable().number("SELECT value FROM timestamp WHERE type = ?", type).value_or(0));
}

}  // namespace velmora
