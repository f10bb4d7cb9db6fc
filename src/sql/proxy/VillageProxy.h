#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct VillageRow {
  QString name;
  qint64 time = 0;  // when the community was last used, milliseconds since the epoch
  SQL_ROW("village", name, time)
};

// The residential communities that the user named in posts.
class VillageProxy : public TableProxy<VillageProxy> {
 public:
  // Stores the community with the current time as its last use.
  bool insertPublishData(const QString& villageName);
  // Returns the communities that were used last, the latest first.
  std::vector<VillageRow> selectVillage(int count);
};

}  // namespace velmora
