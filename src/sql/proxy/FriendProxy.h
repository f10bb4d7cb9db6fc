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
  QString businessData;  // for a job seeker: the job they asked about, written as in Friend::businessData
  SQL_ROW_AS("friend", "uid, tid, account, nickname, validated, monicker, searchstring, timestamp_friend, reserve3",
             uid, tid, account, nickname, validated, monicker, searchstring, timestamp_friend, businessData)
};

// Everybody whom the user knows: friends, strangers and those on the black list.
class FriendProxy : public TableProxy<FriendProxy> {
 public:
  std::vector<FriendRow> check_FriendsList();
  // Sets these columns in the friend's row. Adds the row if there is none: `fields` must contain the uid, too.
  bool updata_friend(const QString& uid, const SqlFields& fields);
  bool delete_Friend(const QStringList& uids);
  // Returns the uids of all whose names (also in pinyin) or account contain the text, except those on the black list.
  QStringList search_friend(const QString& text);
};

}  // namespace velmora
