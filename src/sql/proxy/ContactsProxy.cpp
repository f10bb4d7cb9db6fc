#include "sql/proxy/ContactsProxy.h"

#include "runtime/Clock.h"
#include "sql/SQLConnect.h"

namespace velmora {

bool ContactsProxy::insert_contacts(const ContactsRow& row) {
  return userTable().write(
      "INSERT OR REPLACE INTO contacts(uid, tid, account, nickname, validated, monicker, timestamp_friend, "
      "time_contacts, reserve1, reserve2, reserve3, reserve4) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
      row.uid, row.tid, row.account, row.nickname, row.validated, row.monicker, row.timestamp_friend,
      Clock::instance().now(), row.messageTime, row.preview, row.businessData, row.unread);
}

bool ContactsProxy::updatePreview(const QString& uid, const QString& preview) {
  return userTable().write("UPDATE contacts SET reserve2 = ? WHERE uid = ?", preview, uid);
}

bool ContactsProxy::rename(const QString& uid, const QString& account, const QString& nickname) {
  return userTable().write("UPDATE contacts SET account = ?, nickname = ? WHERE uid = ?", account, nickname, uid);
}

bool ContactsProxy::markRead(const QString& uid) {
  return userTable().write("UPDATE contacts SET reserve4 = 0 WHERE uid = ?", uid);
}

bool ContactsProxy::delete_contacts(const QStringList& uids) {
  return userTable().writeEach("DELETE FROM contacts WHERE uid = ?", uids);
}

std::vector<ContactsRow> ContactsProxy::check_contacts(int count) {
  constexpr std::string_view ORDER = " ORDER BY rowid DESC";
  return userTable().rows<ContactsRow>(
      SqlDatabase::join({"WHERE ", UNREAD, " OR uid IN (SELECT uid FROM contacts", ORDER, " LIMIT ?)", ORDER}), count);
}

}  // namespace velmora
