#pragma once

#include "sql/proxy/MsglogProxy.h"

namespace velmora {

// The log is read in the order of its rows, and what comes live does not wait until the server's store has been
// fetched. What that tells afterwards goes before the later messages: these are moved behind it.
class LogOrder {
 public:
  // A received message as the log has it.
  struct Entry {
    qint64 row = 0, time = 0;
    quint64 id = 0;

    // Times are told in seconds, and the ids of a server grow. An order has none.
    bool isLaterThan(const Entry& other) const { return time >= other.time && (id == 0 || id > other.id); }
  };
  // What was moved, to be told once it is on the disk.
  struct Move {
    size_t first = 0;  // of the live messages
    qint64 way = 0;
    std::vector<MsglogRow> rows;
  };

  // Where a message was sorted in.
  struct Place {
    QString laterId;              // of the message that it stands before; empty at the end
    QHash<qint64, qint64> moved;  // where the rows have gone
  };

  static qint64 lastRow();
  // The app may have ended in the middle of a fetch: what is last in the log may be later than what is still to come.
  void load();
  // From now on the server may have messages that we have not seen; until it has none.
  void fallBehind() { isBehind_ = true; }
  void catchUp();
  void cameLive(const std::vector<Entry>& entries);
  // Moves what is later than this one, up to that row, behind all others.
  Move makeWay(const Entry& stored, qint64 last) const;
  void moved(const Move& move);
  // The last message of a conversation may tell of something earlier: it goes before what is later, as far up as a chat
  // shows. The rows of other conversations stay.
  static Place sortIn(const QString& uid);
  // Once that is on the disk.
  void sorted(const Place& place);

 private:
  std::vector<Entry> live_;
  bool isBehind_ = false;
};

}  // namespace velmora
