#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct PushNotifyRow {
  qint64 id = 0;
  qint64 time = 0;       // of receipt, milliseconds since the epoch
  qint64 deadtime = 0;   // the push message's time to live
  QString recommendata;  // its XML
  int ispush = 0;        // 1 once the user has recommended a listing to the customer
  SQL_ROW("pushnotify", id, time, deadtime, recommendata, ispush)
};

// The customers whom the server recommends to the user. A row is known by its time.
class PushNotifyProxy : public TableProxy<PushNotifyProxy> {
 public:
  // Moves the row's time to the next millisecond that is free.
  bool insert_Notify(PushNotifyRow& row);
  std::vector<PushNotifyRow> check_Notify();
  bool update_Notify(qint64 time, const QString& column, const SqlValue& value);
  bool del_NotifyByTime(qint64 time);
  bool del_Notify();
};

}  // namespace velmora
