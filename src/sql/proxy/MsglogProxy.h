#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// What the servers do not have of a message that the user wrote. The numbers are stored.
enum class Unsent : int { NOTHING = 0, MESSAGE = 1, PICTURE = 2 };

struct MsglogRow {
  QString uid;  // of the other party, whoever wrote
  QString msgid;
  QString content;                  // the message's XML
  bool isOutgoing = false;          // true for what the user wrote, false for what the other party did
  qint64 time = 0;                  // milliseconds since the epoch
  Unsent unsent = Unsent::NOTHING;  // NULL in the file when there is nothing
  qint64 id = 0;                    // the row's own, given by the database
  SQL_ROW_AS("msglog", "uid, msgid, content, isrecrived, time_msg, reserve2, id", uid, msgid, content, isOutgoing, time,
             unsent, id)
};

// Every chat message that the user sent or received. None of them is ever removed from it.
class MsglogProxy : public TableProxy<MsglogProxy> {
 public:
  // False when the message is not stored.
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
  // When the last words of a conversation were written, whoever did. A note of the app's own is none.
  std::optional<qint64> lastWritten(const QString& uid);
  // The newest message that the other party wrote, of all conversations.
  std::optional<MsglogRow> lastReceived();
  // This id, or the next that no message has.
  qint64 freeId(qint64 id);
  // Of the user's message with this id.
  bool setUnsent(const QString& msgid, Unsent unsent);
  // Takes the user's message with this id out: it was refused, or is stored anew behind what came since.
  bool remove(const QString& msgid);
  bool msglog_updateContentByMid(const QString& msgid, const QString& content);
  // Of the one row with this id of its own.
  bool updateContent(qint64 id, const QString& content);
};

}  // namespace velmora
