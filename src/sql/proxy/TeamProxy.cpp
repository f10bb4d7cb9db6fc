#include "sql/proxy/TeamProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool TeamProxy::updata_team(int tid, const QString& showname) {
  return userTable().write("INSERT INTO team(tid, showname) VALUES (?, ?)", tid, showname);
}

bool TeamProxy::delete_Group() {
  return userTable().write("DELETE FROM team");
}

std::vector<TeamRow> TeamProxy::check_GroupList() {
  return userTable().rows<TeamRow>("ORDER BY id");
}

}  // namespace velmora
