#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct VillageRow {
  QString name;
  qint64 time = 0;  // of its last use, milliseconds since the epoch
  SQL_ROW("village", name, time)
};

// The residential communities that the user named in posts.
class VillageProxy : public TableProxy<VillageProxy> {
 public:
  // The community counts as used now.
  bool insertPublishData(const QString& villageName);
  // The last used first.
  std::vector<VillageRow> selectVillage(int count);
};

}  // namespace velmora
