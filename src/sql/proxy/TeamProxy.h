#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct TeamRow {
  qint64 id = 0;
  int tid = 0;
  QString showname;
  SQL_ROW("team", id, tid, showname)
};

// The groups of the friend list.
class TeamProxy : public TableProxy<TeamProxy> {
 public:
  // Adds a row, even if the group already has one.
  bool updata_team(int tid, const QString& showname);
  bool delete_Group();
  std::vector<TeamRow> check_GroupList();
};

}  // namespace velmora
