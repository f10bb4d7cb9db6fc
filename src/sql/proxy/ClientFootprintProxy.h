#pragma once

#include "QtCore/QStringList"
#include "sql/proxy/TableProxy.h"

namespace velmora {

struct ClientFootprintRow {
  qint64 id = 0;
  QString fromuid;
  QString time;       // as the server's notice gives it, in decimal
  QString remindata;  // the notice's XML
  QString showname;
  int markread = -1;  // -1 unread, 1 read
  SQL_ROW("clientfootprint", id, fromuid, time, remindata, showname, markread)
};

// Who looked at the user's posts. A row is known by its time.
class ClientFootprintProxy : public TableProxy<ClientFootprintProxy> {
 public:
  // Raises the row's time by one until it is free.
  bool insert_Footprint(ClientFootprintRow& row);
  std::vector<ClientFootprintRow> check_Footprint();
  // The last stored first.
  std::vector<ClientFootprintRow> newest(int most);
  // Whether this notice has its row.
  bool has_received(const QString& uid, const QString& notice);
  std::vector<ClientFootprintRow> check_FootprintByUid(const QString& uid);
  bool update_Footprint(const QString& time, const QString& column, const SqlValue& value);
  bool update_Footprints(const QStringList& times, const QString& column, const SqlValue& value);
  bool update_FootprintByUid(const QString& uid, const QString& column, const SqlValue& value);
  bool del_Footprint(const QString& time);
  bool deleteFootprints(const QStringList& times);
};

}  // namespace velmora
