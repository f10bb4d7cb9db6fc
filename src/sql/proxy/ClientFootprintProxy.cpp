#include "sql/proxy/ClientFootprintProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool ClientFootprintProxy::insert_Footprint(ClientFootprintRow& row) {
  return userTable(SQL_ERROR_LINE).attempt([&](SqlDatabase& database) {
    // Limit the time in the server's notice to LATEST. SQLite would round a greater number, and a search for the exact
    // time would not find the row.
    constexpr quint64 LATEST = quint64(1) << 62;
    bool isNumber = false;
    if (const quint64 time = row.time.toULongLong(&isNumber); isNumber)
      row.time = QString::number(database.nextUnusedTime("clientfootprint", "time", qint64(std::min(time, LATEST))));
    database.write(
        "INSERT INTO clientfootprint(fromuid, time, remindata, showname, markread) "
        "VALUES (?, nullif(?, ''), ?, ?, ?)",
        row.fromuid, row.time, row.remindata, row.showname, row.markread);
    return true;
  });
}

std::vector<ClientFootprintRow> ClientFootprintProxy::check_Footprint() {
  return userTable(SQL_ERROR_LINE).rows<ClientFootprintRow>("ORDER BY id");
}

std::vector<ClientFootprintRow> ClientFootprintProxy::newest(int most) {
  return userTable(SQL_ERROR_LINE).rows<ClientFootprintRow>("ORDER BY id DESC LIMIT ?", most);
}

bool ClientFootprintProxy::has_received(const QString& uid, const QString& notice) {
  return userTable(SQL_ERROR_LINE)
      .number("SELECT 1 FROM clientfootprint WHERE fromuid = ? AND remindata = ?", uid, notice)
      .has_value();
}

std::vector<ClientFootprintRow> ClientFootprintProxy::check_FootprintByUid(const QString& uid) {
  return userTable(SQL_ERROR_LINE).rows<ClientFootprintRow>("WHERE fromuid = ? ORDER BY id", uid);
}

bool ClientFootprintProxy::update_Footprint(const QString& time, const QString& column, const SqlValue& value) {
  return update_Footprints({time}, column, value);
}

bool ClientFootprintProxy::update_Footprints(const QStringList& times, const QString& column, const SqlValue& value) {
  return userTable(SQL_ERROR_LINE).updateEach<ClientFootprintRow>({{column, value}}, "time", times);
}

bool ClientFootprintProxy::update_FootprintByUid(const QString& uid, const QString& column, const SqlValue& value) {
  return userTable(SQL_ERROR_LINE).update<ClientFootprintRow>({{column, value}}, "fromuid", uid);
}

bool ClientFootprintProxy::del_Footprint(const QString& time) {
  return deleteFootprints({time});
}

bool ClientFootprintProxy::deleteFootprints(const QStringList& times) {
  return userTable(SQL_ERROR_LINE).writeEach("DELETE FROM clientfootprint WHERE time = ?", times);
}

}  // namespace velmora
