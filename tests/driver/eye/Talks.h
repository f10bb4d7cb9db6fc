#pragma once

#include <QtCore/QStringList>
#include <functional>
#include <map>
#include <set>
#include <vector>

#include "localserver/calls/Calls.h"

namespace velmora {

// Checks the order of the messages in each conversation, whenever a message was stored there:
//
// - A customer's messages are in the order in which the customer wrote them.
// - Messages that were there before keep their order.
// - A new message of the customer is below the merchant's earlier messages. It may be above them only if a later
//   message of the customer is above them, too.
class Talks {
 public:
  explicit Talks(std::function<void(const QString& wrong)> complain) : complain_(std::move(complain)) {}

  void look();
  // Call it for each call to the server. If a page of stored messages was garbled, the app fetches its messages later,
  // and may show them below newer ones. So the order of a customer's messages is no longer checked then.
  void hear(const localserver::Call& call, const localserver::Fault& fault) {
    isStoreTrue_ = isStoreTrue_ && (call.name != "msg.get_offline_msg" || fault.kind != localserver::Fault::GARBLED);
  }

 private:
  struct Word {
    QString id, text;
    bool isOwn;

    // Higher for each later message of the customer; 0 for the merchant's own messages.
    quint64 number() const { return isOwn ? 0 : id.toULongLong(); }
    bool operator==(const Word& other) const { return id == other.id && isOwn == other.isOwn; }
  };
  using Talk = std::vector<Word>;
  using Seen = std::set<std::pair<QString, bool>>;  // message id, and whether the merchant wrote it

  void compare(const Talk& former, const Talk& talk, const Seen& seen);

  const std::function<void(const QString&)> complain_;
  qint64 changes_ = 0;
  bool isStoreTrue_ = true;
  QString merchant_;
  std::map<QString, Talk> talks_;  // each conversation as it was read last; by the customer's uid
  // All messages that were ever read in a conversation. Only the newest messages are read, so an old one may come into
  // view again. It must not count as new.
  std::map<QString, Seen> seen_;
};

}  // namespace velmora
