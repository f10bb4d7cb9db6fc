#pragma once

#include "sql/SqlDatabase.h"

namespace velmora {

struct IntegrityHouseRow {
  qint64 id = 0;
  qint64 time = 0;
  QString houselist;
  SQL_ROW("integrityHouse", id, time, houselist)
};

// Lists of recommended listings, each stored as one text. No screen uses it yet.
class IntegrityHouseProxy {
 public:
  static IntegrityHouseProxy& getInstance();

  bool insert_IntegrityHouse(const IntegrityHouseRow& row);
  std::vector<IntegrityHouseRow> check_IntegrityHouse();
};

}  // namespace velmora
