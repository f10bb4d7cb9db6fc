#pragma once

#include "QtCore/QStringList"
#include "sql/proxy/TableProxy.h"

namespace velmora {

struct FriendRow {
  QString uid;
  int tid = 0;
  QString account;
  QString nickname;
  int validated = 0;
  QString monicker;
  QString searchstring;
  quint32 timestamp_friend = 0;
  QString businessData;  // as in Friend
  SQL_ROW_AS("friend", "uid, tid, account, nickname, validated, monicker, searchstring, timestamp_friend, reserve3",
             uid, tid, account, nickname, validated, monicker, searchstring, timestamp_friend, businessData)
};

// Everybody whom the user knows: friends, strangers and those on the black list.
class FriendProxy : public TableProxy<FriendProxy> {
 public:
  std::vector<FriendRow> check_FriendsList();
  // Sets these columns in the friend's row and leaves the others as they are; adds the row when there is none.
  bool updata_friend(const QString& uid, const SqlFields& fields);
  bool delete_Friend(const QStringList& uids);
  // The uids of those outside the black list whose search string contains the text.
  QStringList search_friend(const QString& text);
};

}  // namespace velmora
