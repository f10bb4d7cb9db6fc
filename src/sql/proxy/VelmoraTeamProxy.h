#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct VelmoraTeamRow {
  QString datetime;  // the table's key: seconds since the epoch, as the server gives them
  QString type;
  QString message;    // an HTML fragment
  QString state;      // "1" unread, "0" read
  QString resultmsg;  // the preview
  QString checkdate;  // seconds since the epoch: sorts the messages, and is shown in the list of recent messages
  SQL_ROW("velmorateammsgs", datetime, type, message, state, resultmsg, checkdate)
};

// The messages of the product's own service team.
class VelmoraTeamProxy : public TableProxy<VelmoraTeamProxy> {
 public:
  // Returns all messages, the newest first.
  std::vector<VelmoraTeamRow> check_VelmoraTeamMsgs();
  // Marks all messages as read.
  bool update_VelmoraTeamMsgs();
  // Stores the message if it is newer than all others of its type, and returns whether it was stored.
  bool insert_VelmoraTeamMsgs(const VelmoraTeamRow& row);
};

}  // namespace velmora
