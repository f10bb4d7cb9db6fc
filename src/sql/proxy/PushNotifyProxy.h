#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct PushNotifyRow {
  qint64 id = 0;
  qint64 time = 0;       // when the recommendation was received, milliseconds since the epoch
  qint64 deadtime = 0;   // how long the recommendation is valid, in the server's own unit; only stored
  QString recommendata;  // the push message's XML
  int ispush = 0;        // 1 once the user has recommended a listing to the customer
  SQL_ROW("pushnotify", id, time, deadtime, recommendata, ispush)
};

// The recommended customers, who look for a house. The server announces them by push messages. (UserRecommendProxy has
// the selected customers, whom the site announces by chat messages.) A row is identified by its time.
class PushNotifyProxy : public TableProxy<PushNotifyProxy> {
 public:
  // Stores the row. If another row has the same time, first changes row.time to a later, free one.
  bool insert_Notify(PushNotifyRow& row);
  std::vector<PushNotifyRow> check_Notify();
  bool update_Notify(qint64 time, const QString& column, const SqlValue& value);
  bool del_NotifyByTime(qint64 time);
  bool del_Notify();
};

}  // namespace velmora
