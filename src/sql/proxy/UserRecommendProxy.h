#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct UserRecommendRow {
  qint64 id = 0;
  QString fromuid;
  qint64 time = 0;  // when the recommendation was received, milliseconds since the epoch
  QString message;
  QString showname;
  int markread = -1;   // -1 unread, 1 read
  QString msgid = {};  // id of the chat message that announced the customer
  SQL_ROW_AS("userrecommend", "id, fromuid, time, message, showname, markread, reserve1", id, fromuid, time, message,
             showname, markread, msgid)
};

// The customers whom the site recommends to the merchant by chat messages. A row is identified by its time.
class UserRecommendProxy : public TableProxy<UserRecommendProxy> {
 public:
  // Stores the row. If another row has the same time, first changes row.time to a later, free one.
  bool insert_UserRecommend(UserRecommendRow& row);
  std::vector<UserRecommendRow> check_UserRecommend();
  // Returns the rows that were stored last, the newest first.
  std::vector<UserRecommendRow> newest(int most);
  std::vector<UserRecommendRow> check_UserRecommendByUid(const QString& uid);
  // Whether this chat message has a row. It has none if the merchant has deleted the customer from the list.
  bool has_received(const QString& uid, const QString& msgid);
  bool update_UserRecommend(qint64 time, const QString& column, const SqlValue& value);
  bool update_UserRecommends(const std::vector<qint64>& times, const QString& column, const SqlValue& value);
  bool update_UserRecommendByUid(const QString& uid, const QString& column, const SqlValue& value);
  bool del_UserRecommend(qint64 time);
  bool deleteUserRecommends(const std::vector<qint64>& times);
  bool del_all_UserRecommend();
};

}  // namespace velmora
