#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct UserRecommendRow {
  qint64 id = 0;
  QString fromuid;
  qint64 time = 0;  // of receipt, milliseconds since the epoch
  QString message;
  QString showname;
  int markread = -1;   // -1 unread, 1 read
  QString msgid = {};  // of the message that brought him
  SQL_ROW_AS("userrecommend", "id, fromuid, time, message, showname, markread, reserve1", id, fromuid, time, message,
             showname, markread, msgid)
};

// The selected customers that came as chat messages. A row is known by its time.
class UserRecommendProxy : public TableProxy<UserRecommendProxy> {
 public:
  // Moves the row's time to the next millisecond that is free.
  bool insert_UserRecommend(UserRecommendRow& row);
  std::vector<UserRecommendRow> check_UserRecommend();
  // The last stored first.
  std::vector<UserRecommendRow> newest(int most);
  std::vector<UserRecommendRow> check_UserRecommendByUid(const QString& uid);
  // Whether the message that brought him has its row.
  bool has_received(const QString& uid, const QString& msgid);
  bool update_UserRecommend(qint64 time, const QString& column, const SqlValue& value);
  bool update_UserRecommends(const std::vector<qint64>& times, const QString& column, const SqlValue& value);
  bool update_UserRecommendByUid(const QString& uid, const QString& column, const SqlValue& value);
  bool del_UserRecommend(qint64 time);
  bool deleteUserRecommends(const std::vector<qint64>& times);
  bool del_all_UserRecommend();
};

}  // namespace velmora
