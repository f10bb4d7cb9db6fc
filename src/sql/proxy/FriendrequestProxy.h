#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct FriendrequestRow {
  qint64 id = 0;
  int type = 0;
  QString fromuid;
  QString title;
  QString note;
  QString addstate;
  QString ackval;
  QString rejectreason;
  QString account;
  QString showname;
  qint64 time_friendrequest = 0;  // milliseconds since the epoch
  QString markread;               // "-1" unread, "1" read
  QString picUrl;
  QString linkUrl;
  SQL_ROW_AS("friendrequest",
             "id, type, fromuid, title, note, addstate, ackval, rejectreason, account, showname, time_friendrequest, "
             "reserve1, reserve2, reserve3",
             id, type, fromuid, title, note, addstate, ackval, rejectreason, account, showname, time_friendrequest,
             markread, picUrl, linkUrl)
};

// The system messages: friend requests and their answers, announcements and notices.
class FriendrequestProxy : public TableProxy<FriendrequestProxy> {
 public:
  std::vector<FriendrequestRow> check_friendrequest();
  // Whether an unread row with the same content is stored.
  bool has_unread(int type, const QString& uid, const QString& note, const QString& addState, int ackVal);
  // Whether at least `many` messages of this person are unread.
  bool has_many_unread(const QString& uid, int many);
  // Returns the id of the new row; 0 if it was not stored.
  qint64 insert_friendrequest(const SqlFields& fields);
  bool update_friendrequest(qint64 id, const QString& column, const SqlValue& value);
  bool delete_friendrequest(const std::vector<qint64>& ids);
};

}  // namespace velmora
