#pragma once

#include "sql/proxy/MsglogProxy.h"

namespace velmora {

// Decides where a new message stands in its conversation. Normally, that is the end. But after a login, live messages
// can arrive before older ones that have waited on the server: the older ones are then inserted above. Notes about
// earlier events are inserted above newer messages, too.
class LogOrder {
 public:
  // The place where a message was inserted.
  struct Place {
    QString laterId;          // id of the message that follows it; empty at the end
    bool isAnswered = false;  // whether the merchant has written one of the messages after it
  };

  // Call it when a merchant has logged in. Loads the stored value of behindSince(), and then does the same as
  // startLine().
  void load();
  // Call it when a new connection begins. From then on, markLive() marks live messages (those that are delivered at
  // once) with the start of this connection.
  void startLine();
  // Sets whether the server may have messages that this device lacks.
  void setBehind(bool behind);
  // Returns 0 if no messages wait on the server. Otherwise returns the start of the first connection on which newer
  // messages may have arrived before the waiting ones, in ms since 1970.
  qint64 behindSince() const { return behindSince_; }

  // Call it right after storing a live message. If older messages may still wait on the server, marks the row, so that
  // sortIn() can place them above it.
  void markLive() const;
  // Call it right after storing a message that has waited on the server. Moves the message from the end of the
  // conversation above the newer ones that arrived before it.
  Place sortIn(const QString& uid, const QString& msgid) const;
  // Call it right after storing a note about an earlier event, such as a visit. Moves the note above the messages that
  // were written after the event, but only so far that an opened chat still shows it.
  static Place sortInNote(const QString& uid);

 private:
  qint64 line_ = 0;         // start of the current connection, in ms since 1970
  qint64 behindSince_ = 0;  // see behindSince()
};

}  // namespace velmora
