#include "sql/proxy/LocaluserProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool LocaluserProxy::updata_localuser(const QString& uid, const SqlFields& fields) {
  return userTable().save<LocaluserRow>(fields, "uid", uid);
}

std::optional<LocaluserRow> LocaluserProxy::settingGet_localuser(const QString& uid) {
  return userTable().row<LocaluserRow>("WHERE uid = ?", uid);
}

}  // namespace velmora
