#include "sql/proxy/FriendrequestProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

FriendrequestProxy& FriendrequestProxy::getInstance() {
  static FriendrequestProxy instance;
  return instance;
}

std::vector<FriendrequestRow> FriendrequestProxy::check_friendrequest() {
  return userTable().rows<FriendrequestRow>("ORDER BY id");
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
