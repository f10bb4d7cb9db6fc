#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

struct ChatFastReplyRow {
  qint64 id = 0;
  QString content;
  SQL_ROW("chatfastreply", id, content)
};

// The quick replies of the chat window. The first row is a marker: without it, the default replies would come back
// after the user has deleted them all. check_chatfastreply() returns it, too, but no screen may show it.
class ChatFastReplyProxy : public TableProxy<ChatFastReplyProxy> {
 public:
  std::vector<ChatFastReplyRow> check_chatfastreply();
  bool update_chatfastreply(qint64 id, const QString& content);
  bool delete_chatFastreply(qint64 id);
  bool insert_chatfastreply(const QString& content);
};

}  // namespace velmora
