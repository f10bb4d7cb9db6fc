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

bool FriendrequestProxy::insert_friendrequest(const SqlFields& fields) {
  return userTable().insert<FriendrequestRow>(fields);
}

bool FriendrequestProxy::update_friendrequest(qint64 time, const QString& column, const SqlValue& value) {
  return userTable().update<FriendrequestRow>({{column, value}}, "time_friendrequest", time);
}

bool FriendrequestProxy::delete_friendrequest(const std::vector<qint64>& times) {
  return userTable().writeEach("DELETE FROM friendrequest WHERE time_friendrequest = ?", times);
}

qint64 FriendrequestProxy::freeTime(qint64 time) {
  return userTable()
      .attempt([&](SqlDatabase& database) {
        return std::optional(database.freeTime("friendrequest", "time_friendrequest", time));
      })
      .value_or(time);
}

}  // namespace velmora
