#include "sql/proxy/ChatFastReplyProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

std::vector<ChatFastReplyRow> ChatFastReplyProxy::check_chatfastreply() {
  return userTable("check_chatfastreply SQLError : %1").rows<ChatFastReplyRow>("ORDER BY id");
}

bool ChatFastReplyProxy::update_chatfastreply(qint64 id, const QString& content) {
  return userTable("update_chatfastreply SQLError : %1")
      .write("UPDATE chatfastreply SET content = ? WHERE id = ?", content, id);
}

bool ChatFastReplyProxy::delete_chatFastreply(qint64 id) {
  return userTable("delete_chatfastreply SQLError : %1").write("DELETE FROM chatfastreply WHERE id = ?", id);
}

bool ChatFastReplyProxy::insert_chatfastreply(const QString& content) {
  return userTable("insert_chatfastreply SQLError : %1")
      .write("INSERT INTO chatfastreply(content) VALUES (?)", content);
}

}  // namespace velmora
