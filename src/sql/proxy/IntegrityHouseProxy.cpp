#include "sql/proxy/IntegrityHouseProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool IntegrityHouseProxy::insert_IntegrityHouse(const IntegrityHouseRow& row) {
  return userTable(SQL_ERROR_LINE)
      .write("INSERT INTO integrityHouse(time, houselist) VALUES (?, ?)", row.time, row.houselist);
}

std::vector<IntegrityHouseRow> IntegrityHouseProxy::check_IntegrityHouse() {
  return userTable(SQL_ERROR_LINE).rows<IntegrityHouseRow>("ORDER BY id");
}

}  // namespace velmora
