#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct ServerListRow {
  qint64 id = 0;
  QString ip;
  QString port;
  qint64 time_serverlist = 0;  // when the list was saved, milliseconds since the epoch
  QString source;              // the address that the list came from
  SQL_ROW_AS("serverlist", "id, ip, port, time_serverlist, reserve1", id, ip, port, time_serverlist, source)
};

// The addresses of the IM servers, as they were last fetched.
class ServerListProxy : public TableProxy<ServerListProxy> {
 public:
  std::vector<ServerListRow> check_serverlist();
  bool delete_serverlist();
  bool insert_serverlist(const SqlFields& fields);
};

}  // namespace velmora
