#include "sql/proxy/ServerListProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

std::vector<ServerListRow> ServerListProxy::check_serverlist() {
  return publicTable().rows<ServerListRow>("ORDER BY id");
}

bool ServerListProxy::delete_serverlist() {
  return publicTable().write("DELETE FROM serverlist");
}

bool ServerListProxy::insert_serverlist(const SqlFields& fields) {
  return publicTable().insert<ServerListRow>(fields);
}

}  // namespace velmora
