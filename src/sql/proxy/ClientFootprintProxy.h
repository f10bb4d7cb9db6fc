#pragma once

#include "QtCore/QStringList"
#include "sql/proxy/TableProxy.h"

namespace velmora {

struct ClientFootprintRow {
  qint64 id = 0;
  QString fromuid;
  QString time;       // the notice's time at the server: milliseconds since 1970, as a decimal text
  QString remindata;  // the notice's XML
  QString showname;
  int markread = -1;  // -1 unread, 1 read
  SQL_ROW("clientfootprint", id, fromuid, time, remindata, showname, markread)
};

// The visitors who have looked at the user's posts. A row is identified by its time.
class ClientFootprintProxy : public TableProxy<ClientFootprintProxy> {
 public:
  // Stores the row. If another row has the same time, first changes row.time to a later, free one.
  bool insert_Footprint(ClientFootprintRow& row);
  std::vector<ClientFootprintRow> check_Footprint();
  // Returns the rows that were stored last, the newest first.
  std::vector<ClientFootprintRow> newest(int most);
  // Whether this notice about this visitor is already stored.
  bool has_received(const QString& uid, const QString& notice);
  std::vector<ClientFootprintRow> check_FootprintByUid(const QString& uid);
  bool update_Footprint(const QString& time, const QString& column, const SqlValue& value);
  bool update_Footprints(const QStringList& times, const QString& column, const SqlValue& value);
  bool update_FootprintByUid(const QString& uid, const QString& column, const SqlValue& value);
  bool del_Footprint(const QString& time);
  bool deleteFootprints(const QStringList& times);
};

}  // namespace velmora
