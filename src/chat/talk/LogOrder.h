#pragma once

#include "sql/proxy/MsglogProxy.h"

namespace velmora {

// The log keeps the order in which messages came. What comes live does not wait for the server's store, so one from
// there may be earlier: it goes before the first later one of the same customer that came live meanwhile. Nothing else
// is compared, and no row of another conversation moves.
class LogOrder {
 public:
  // Where a message was sorted in.
  struct Place {
    QString laterId;          // of the message that it stands before; empty at the end
    bool isAnswered = false;  // the merchant has written below
  };

  // For the merchant who has logged in. The app may have ended in the middle of a fetch.
  void load();
  // What comes live from now on comes on another line than before.
  void startLine();
  // The server may have messages that we have not seen, or has no more of them.
  void setBehind(bool behind);
  // When that began.
  qint64 behindSince() const { return behindSince_; }

  // The row that was written last came live.
  void markLive() const;
  // The newest row of this customer's came from the server's store.
  Place sortIn(const QString& uid, const QString& msgid) const;
  // The newest row of a conversation is a note of something earlier: it goes before what is later, as far up as a chat
  // shows.
  static Place sortInNote(const QString& uid);

 private:
  qint64 line_ = 0;         // when it was taken up
  qint64 behindSince_ = 0;  // the first line since the server's store was last empty; 0 while it is
};

}  // namespace velmora
