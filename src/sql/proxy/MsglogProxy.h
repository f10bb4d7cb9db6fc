#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// What the servers do not have of a message that the user wrote. The numbers are stored.
enum class Unsent : int { NOTHING = 0, MESSAGE = 1, PICTURE = 2 };

struct MsglogRow {
  qint64 id = 0;
  QString uid;  // of the other party, whoever wrote
  QString msgid;
  QString content;                    // the message's XML
  bool isrecrived = false;            // true for what the user wrote, false for what the other party did
  qint64 time_msg = 0;                // milliseconds since the epoch
  QString reserve1;                   // the message id again: readers take it from here
  Unsent reserve2 = Unsent::NOTHING;  // NULL in the file when there is nothing
  SQL_ROW("msglog", id, uid, msgid, content, isrecrived, time_msg, reserve1, reserve2)
};

// Every chat message that the user sent or received. None of them is ever removed from it.
class MsglogProxy : public TableProxy<MsglogProxy> {
 public:
  // False when the message is not stored. The row's own id is given by the database.
  bool insert_msglog(const MsglogRow& row);
  // All of them, from the first to the last.
  std::vector<MsglogRow> check_msglog();
  // The last ones of a conversation, the oldest of them first; all when no count is given.
  std::vector<MsglogRow> check_msglog_from_uid(const QString& uid, int count = -1);
  // Ids are the senders': different people may have chosen the same.
  std::vector<MsglogRow> check_msglog_from_mid(const QString& msgid);
  // Whether the other party's message is here.
  bool has_received(const QString& uid, const QString& msgid);
  // The same for a message whose id tells nothing: the one that he wrote at this time.
  bool has_received(const QString& uid, const QString& msgid, const QString& content, qint64 time);
  // The newest message that the other party wrote, of all conversations.
  std::optional<MsglogRow> lastReceived();
  // This id, or the next that no message has.
  qint64 freeId(qint64 id);
  // Of the user's message with this id.
  bool setUnsent(const QString& msgid, Unsent unsent);
  // The same for one that only held the place of a message in the making.
  bool remove(const QString& msgid);
  bool msglog_updateContentByMid(const QString& msgid, const QString& content);
  // Of the one row with this id of its own.
  bool updateContent(qint64 id, const QString& content);
};

}  // namespace velmora
