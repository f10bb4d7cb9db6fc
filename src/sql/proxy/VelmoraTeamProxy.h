#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct VelmoraTeamRow {
  QString datetime;  // seconds since the epoch, as the server gives them; the key
  QString type;
  QString message;    // an HTML fragment
  QString state;      // "1" unread, "0" read
  QString resultmsg;  // the preview
  QString checkdate;  // seconds since the epoch: the order, and the time shown
  SQL_ROW("velmorateammsgs", datetime, type, message, state, resultmsg, checkdate)
};

// The messages of the product's own service team.
class VelmoraTeamProxy : public TableProxy<VelmoraTeamProxy> {
 public:
  // The newest first.
  std::vector<VelmoraTeamRow> check_VelmoraTeamMsgs();
  // Marks all of them as read.
  bool update_VelmoraTeamMsgs();
  // True when the message was stored: it must be newer than every one of its type.
  bool insert_VelmoraTeamMsgs(const VelmoraTeamRow& row);
};

}  // namespace velmora
