#include "sql/proxy/FriendrequestProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

std::vector<FriendrequestRow> FriendrequestProxy::check_friendrequest() {
  return userTable().rows<FriendrequestRow>("ORDER BY id");
}

bool FriendrequestProxy::has_unread(int type, const QString& uid, const QString& note, const QString& addState,
                                    int ackVal) {
  return userTable()
      .number(
          "SELECT 1 FROM friendrequest WHERE fromuid = ? AND note = ? AND type = ? AND ifnull(addstate, '') = ? AND "
          "CAST(ifnull(ackval, 0) AS INTEGER) = ? AND reserve1 = '-1'",
          uid, note, type, addState, ackVal)
      .has_value();
}

bool FriendrequestProxy::has_many_unread(const QString& uid, int many) {
  return userTable()
      .number("SELECT 1 FROM friendrequest WHERE fromuid = ? AND reserve1 = '-1' LIMIT 1 OFFSET ?", uid, many - 1)
      .has_value();
}

qint64 FriendrequestProxy::insert_friendrequest(const SqlFields& fields) {
  return userTable().attempt([&](SqlDatabase& database) {
    database.insert<FriendrequestRow>(fields);
    return qint64(database.connection().getLastInsertRowid());
  });
}

bool FriendrequestProxy::update_friendrequest(qint64 id, const QString& column, const SqlValue& value) {
  return userTable().update<FriendrequestRow>({{column, value}}, "id", id);
}

bool FriendrequestProxy::delete_friendrequest(const std::vector<qint64>& ids) {
  return userTable().writeEach("DELETE FROM friendrequest WHERE id = ?", ids);
}

}  // namespace velmora
