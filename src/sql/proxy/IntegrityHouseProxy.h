#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct IntegrityHouseRow {
  qint64 id = 0;
  qint64 time = 0;
  QString houselist;
  SQL_ROW("integrityHouse", id, time, houselist)
};

// Lists of listings that the user can recommend to customers, each list stored as one text. No screen uses them yet.
class IntegrityHouseProxy : public TableProxy<IntegrityHouseProxy> {
 public:
  bool insert_IntegrityHouse(const IntegrityHouseRow& row);
  std::vector<IntegrityHouseRow> check_IntegrityHouse();
};

}  // namespace velmora
