#include "sql/proxy/UserRecommendProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool UserRecommendProxy::insert_UserRecommend(UserRecommendRow& row) {
  return userTable(SQL_ERROR_LINE).attempt([&](SqlDatabase& database) {
    row.time = database.nextUnusedTime("userrecommend", "time", row.time);
    database.write(
        "INSERT INTO userrecommend(fromuid, time, message, showname, markread, reserve1) VALUES (?, ?, ?, ?, ?, ?)",
        row.fromuid, row.time, row.message, row.showname, row.markread, row.msgid);
    return true;
  });
}

std::vector<UserRecommendRow> UserRecommendProxy::check_UserRecommend() {
  return userTable(SQL_ERROR_LINE).rows<UserRecommendRow>("ORDER BY id");
}

std::vector<UserRecommendRow> UserRecommendProxy::newest(int most) {
  return userTable(SQL_ERROR_LINE).rows<UserRecommendRow>("ORDER BY id DESC LIMIT ?", most);
}

std::vector<UserRecommendRow> UserRecommendProxy::check_UserRecommendByUid(const QString& uid) {
  return userTable(SQL_ERROR_LINE).rows<UserRecommendRow>("WHERE fromuid = ? ORDER BY id", uid);
}

bool UserRecommendProxy::has_received(const QString& uid, const QString& msgid) {
  return userTable(SQL_ERROR_LINE)
      .number("SELECT 1 FROM userrecommend WHERE fromuid = ? AND reserve1 = ?", uid, msgid)
      .has_value();
}

bool UserRecommendProxy::update_UserRecommend(qint64 time, const QString& column, const SqlValue& value) {
  return update_UserRecommends({time}, column, value);
}

bool UserRecommendProxy::update_UserRecommends(const std::vector<qint64>& times, const QString& column,
                                               const SqlValue& value) {
  return userTable(SQL_ERROR_LINE).updateEach<UserRecommendRow>({{column, value}}, "time", times);
}

bool UserRecommendProxy::update_UserRecommendByUid(const QString& uid, const QString& column, const SqlValue& value) {
  return userTable(SQL_ERROR_LINE).update<UserRecommendRow>({{column, value}}, "fromuid", uid);
}

bool UserRecommendProxy::del_UserRecommend(qint64 time) {
  return deleteUserRecommends({time});
}

bool UserRecommendProxy::deleteUserRecommends(const std::vector<qint64>& times) {
  return userTable(SQL_ERROR_LINE).writeEach("DELETE FROM userrecommend WHERE time = ?", times);
}

bool UserRecommendProxy::del_all_UserRecommend() {
  return userTable(SQL_ERROR_LINE).write("DELETE FROM userrecommend");
}

}  // namespace velmora
