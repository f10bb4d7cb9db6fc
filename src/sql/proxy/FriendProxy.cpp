#include "sql/proxy/FriendProxy.h"

#include "QtCore/QRegularExpression"
#include "sql/SQLConnect.h"

namespace velmora {

std::vector<FriendRow> FriendProxy::check_FriendsList() {
  return userTable().rows<FriendRow>("ORDER BY rowid");
}

bool FriendProxy::updata_friend(const QString& uid, const SqlFields& fields) {
  return userTable().save<FriendRow>(fields, "uid", uid);
}

bool FriendProxy::delete_Friend(const QStringList& uids) {
  return userTable().writeEach("DELETE FROM friend WHERE uid = ?", uids);
}

QStringList FriendProxy::search_friend(const QString& text) {
  QString pattern = text;
  pattern.replace(QRegularExpression("([/\\[%_^])"), "/\\1");
  QStringList uids;
  for (const auto& row : userTable().rows<FriendRow>(
           "WHERE tid IS NOT 3 AND searchstring LIKE ? ESCAPE '/' ORDER BY rowid", "%" + pattern + "%"))
    uids += row.uid;
  return uids;
}

}  // namespace velmora
