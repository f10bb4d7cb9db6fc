#include "sql/proxy/PushNotifyProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool PushNotifyProxy::insert_Notify(PushNotifyRow& row) {
  return userTable(SQL_ERROR_LINE).attempt([&](SqlDatabase& database) {
    row.time = database.nextUnusedTime("pushnotify", "time", row.time);
    database.write("INSERT INTO pushnotify(time, deadtime, recommendata, ispush) VALUES (?, ?, ?, ?)", row.time,
                   row.deadtime, row.recommendata, row.ispush);
    return true;
  });
}

std::vector<PushNotifyRow> PushNotifyProxy::check_Notify() {
  return userTable(SQL_ERROR_LINE).rows<PushNotifyRow>("ORDER BY id");
}

bool PushNotifyProxy::update_Notify(qint64 time, const QString& column, const SqlValue& value) {
  return userTable(SQL_ERROR_LINE).update<PushNotifyRow>({{column, value}}, "time", time);
}

bool PushNotifyProxy::del_NotifyByTime(qint64 time) {
  return userTable(SQL_ERROR_LINE).write("DELETE FROM pushnotify WHERE time = ?", time);
}

bool PushNotifyProxy::del_Notify() {
  return userTable(SQL_ERROR_LINE).write("DELETE FROM pushnotify");
}

}  // namespace velmora
