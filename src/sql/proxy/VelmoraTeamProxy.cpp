#include "sql/proxy/VelmoraTeamProxy.h"

#include "runtime/DLogger.h"
#include "sql/SQLConnect.h"

namespace velmora {

std::vector<VelmoraTeamRow> VelmoraTeamProxy::check_VelmoraTeamMsgs() {
  return userTable("check_velmorateammsgs SQLError : %1").rows<VelmoraTeamRow>("ORDER BY checkdate DESC, rowid DESC");
}

bool VelmoraTeamProxy::update_VelmoraTeamMsgs() {
  return userTable("update_velmorateammsgs SQLError : %1").write("UPDATE velmorateammsgs SET state = '0'");
}

bool VelmoraTeamProxy::insert_VelmoraTeamMsgs(const VelmoraTeamRow& row) {
  const auto newest = userTable("check_velmorateammsgs SQLError : %1")
                          .row<VelmoraTeamRow>("WHERE type = ? ORDER BY datetime DESC", row.type);
  if (row.datetime.isEmpty() || row.datetime == "0" || (newest && row.datetime <= newest->datetime)) {
    DLogger::log("insert_velmorateammsg DataUnValid");
    return false;
  }
  return userTable("insert_velmorateammsg SQLError : %1")
      .write(
          "INSERT INTO velmorateammsgs(datetime, type, message, state, resultmsg, checkdate) VALUES (?, ?, ?, ?, ?, ?)",
          row.datetime, row.type, row.message, row.state, row.resultmsg, row.checkdate);
}

}  // namespace velmora
