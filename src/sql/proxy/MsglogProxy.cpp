#include "sql/proxy/MsglogProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

bool MsglogProxy::insert_msglog(const MsglogRow& row) {
  // Store the message's id in reserve1, too: earlier versions read it from there.
  return userTable().write(
      "INSERT INTO msglog(uid, msgid, content, isrecrived, time_msg, reserve1, reserve2) "
      "VALUES (?1, ?2, ?3, ?4, ?5, ?2, nullif(?6, 0))",
      row.uid, row.msgid, row.content, row.isOutgoing, row.time, int(row.unsent));
}

std::vector<MsglogRow> MsglogProxy::check_msglog() {
  return userTable().rows<MsglogRow>("ORDER BY id");
}

std::vector<MsglogRow> MsglogProxy::check_msglog_from_uid(const QString& uid, int count) {
  auto rows = userTable().rows<MsglogRow>("WHERE uid = ? ORDER BY id DESC LIMIT ?", uid, count);
  std::reverse(rows.begin(), rows.end());
  return rows;
}

std::vector<MsglogRow> MsglogProxy::check_msglog_from_mid(const QString& msgid) {
  return userTable().rows<MsglogRow>("WHERE msgid = ? ORDER BY id", msgid);
}

bool MsglogProxy::has_received(const QString& uid, const QString& msgid) {
  // The "+" makes SQLite use the index of `msgid` and not that of `uid`, since one conversation may have thousands of
  // messages.
  return userTable()
      .number("SELECT 1 FROM msglog WHERE msgid = ? AND +uid = ? AND isrecrived = 0 LIMIT 1", msgid, uid)
      .has_value();
}

bool MsglogProxy::has_received(const QString& uid, const QString& msgid, const QString& content, qint64 time) {
  // Search only the last 200 messages: a search through all of them would take long. The server may send a message
  // twice, but none that is older than these.
  return userTable()
      .number(
          "SELECT 1 FROM msglog WHERE id >= ifnull((SELECT id FROM msglog ORDER BY id DESC LIMIT 1 OFFSET 200), 0) AND "
          "+msgid = ? AND +uid = ? AND isrecrived = 0 AND time_msg = ? AND content = ? LIMIT 1",
          msgid, uid, time, content)
      .has_value();
}

std::optional<qint64> MsglogProxy::lastWritten(const QString& uid) {
  // GLOB leaves out notes that the app itself has added to the conversation. Search only the last 200 messages: a
  // stranger could send thousands that look like such notes, and block the app.
  return userTable().number(
      "SELECT time_msg FROM msglog WHERE uid = ?1 AND content NOT GLOB '*<bell type=\"2[0-2]\"*' AND "
      "id > ifnull((SELECT id FROM msglog WHERE uid = ?1 ORDER BY id DESC LIMIT 1 OFFSET 200), 0) "
      "ORDER BY id DESC LIMIT 1",
      uid);
}

std::optional<MsglogRow> MsglogProxy::lastReceived() {
  return userTable().row<MsglogRow>("WHERE isrecrived = 0 ORDER BY id DESC");
}

qint64 MsglogProxy::freeId(qint64 id) {
  return std::max(
      id, userTable().attempt([&](SqlDatabase& database) { return database.nextUnusedTime("msglog", "msgid", id); }));
}

bool MsglogProxy::setUnsent(const QString& msgid, Unsent unsent) {
  return userTable().write("UPDATE msglog SET reserve2 = nullif(?, 0) WHERE msgid = ? AND isrecrived = 1", int(unsent),
                           msgid);
}

bool MsglogProxy::remove(const QString& msgid) {
  return userTable().write("DELETE FROM msglog WHERE msgid = ? AND isrecrived = 1", msgid);
}

bool MsglogProxy::msglog_updateContentByMid(const QString& msgid, const QString& content) {
  return userTable().write("UPDATE msglog SET content = ? WHERE msgid = ?", content, msgid);
}

bool MsglogProxy::updateContent(qint64 id, const QString& content) {
  return userTable().write("UPDATE msglog SET content = ? WHERE id = ?", content, id);
}

}  // namespace velmora
