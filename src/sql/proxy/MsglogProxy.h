#pragma once

#include "sql/proxy/TableProxy.h"

namespace velmora {

// The part of a message by the user that is still to be sent, as far as the app knows. A stored voice message always
// has NOTHING: its XML tells whether it was sent. The numbers are stored in the database.
enum class Unsent : int { NOTHING = 0, MESSAGE = 1, PICTURE = 2 };

struct MsglogRow {
  QString uid;  // the other party's, no matter who wrote
  QString msgid;
  QString content;  // the message's XML
  bool isOutgoing = false;
  qint64 time = 0;                  // milliseconds since the epoch
  Unsent unsent = Unsent::NOTHING;  // NOTHING is stored as NULL
  qint64 id = 0;                    // the row's number, by which messages are sorted; LogOrder can change it
  SQL_ROW_AS("msglog", "uid, msgid, content, isrecrived, time_msg, reserve2, id", uid, msgid, content, isOutgoing, time,
             unsent, id)
};

// The chat messages that the user has sent or received, and the app's own notes in the chats, for example about a
// visit. Old ones are never deleted.
class MsglogProxy : public TableProxy<MsglogProxy> {
 public:
  bool insert_msglog(const MsglogRow& row);
  // Returns all messages, the oldest first.
  std::vector<MsglogRow> check_msglog();
  // Returns the last messages of a conversation, the oldest first; all of them if no count is given.
  std::vector<MsglogRow> check_msglog_from_uid(const QString& uid, int count = -1);
  // Returns all messages with this id. The senders choose the ids, so several messages can have the same one.
  std::vector<MsglogRow> check_msglog_from_mid(const QString& msgid);
  // Whether this message from the other party is stored.
  bool has_received(const QString& uid, const QString& msgid);
  // Whether a received message without a real id (`msgid` is empty or "0") is stored already. Searches the last 200
  // messages for one with the same sender, text and time of writing.
  bool has_received(const QString& uid, const QString& msgid, const QString& content, qint64 time);
  // Returns when the last message of a conversation was written, by the user or the other party; nullopt if there is
  // none. Ignores notes that the app itself has added.
  std::optional<qint64> lastWritten(const QString& uid);
  // Returns the newest message in all conversations that was not written by the user; nullopt if there is none.
  std::optional<MsglogRow> lastReceived();
  // Returns an unused message id (msgid): `id` itself or, if a message has it already, a higher one.
  qint64 freeId(qint64 id);
  // Stores which part of the user's own message with this id is unsent.
  bool setUnsent(const QString& msgid, Unsent unsent);
  // Deletes the user's own message with this id. Received messages with the same id are kept.
  bool remove(const QString& msgid);
  bool msglog_updateContentByMid(const QString& msgid, const QString& content);
  // Changes only the row with this number (MsglogRow::id). The function above changes all messages with the same msgid,
  // even those of other senders.
  bool updateContent(qint64 id, const QString& content);
};

}  // namespace velmora
