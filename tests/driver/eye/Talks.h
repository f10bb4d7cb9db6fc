#pragma once

#include <QtCore/QStringList>
#include <functional>
#include <map>
#include <set>
#include <vector>

#include "localserver/calls/Calls.h"

namespace velmora {

// Reads each talk whenever something was stored in it, and holds it against the last time:
//
// - A customer's words stand in the order in which he wrote them.
// - What has been read stays in its order.
// - What comes stands below the merchant's own words, unless the customer wrote it before something above them.
class Talks {
 public:
  explicit Talks(std::function<void(const QString& wrong)> complain) : complain_(std::move(complain)) {}

  void look();
  // A page of the store that is told wrongly hides words, which come later.
  void hear(const localserver::Call& call, const localserver::Fault& fault) {
    isStoreTrue_ = isStoreTrue_ && (call.name != "msg.get_offline_msg" || fault.kind != localserver::Fault::GARBLED);
  }

 private:
  struct Word {
    QString id, text;
    bool isOwn;

    quint64 number() const { return isOwn ? 0 : id.toULongLong(); }  // by which its customer orders them, if he does
    bool operator==(const Word& other) const { return id == other.id && isOwn == other.isOwn; }
  };
  using Talk = std::vector<Word>;
  using Seen = std::set<std::pair<QString, bool>>;  // ids, and whether the word is his own

  void compare(const Talk& former, const Talk& talk, const Seen& seen);

  const std::function<void(const QString&)> complain_;
  qint64 changes_ = 0;
  bool isStoreTrue_ = true;
  QString merchant_;
  std::map<QString, Talk> talks_;  // by the customer's uid, as they were read last
  // All that ever stood there: the log may bring back what was too far up to be read.
  std::map<QString, Seen> seen_;
};

}  // namespace velmora
