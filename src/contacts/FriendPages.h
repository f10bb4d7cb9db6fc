#pragma once

#include <QtCore/QSet>

#include "imsocket/friend/FriendItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Fetches the friend list, which the server tells in small pages and without saying how many there are: it ends with a
// page that tells nobody new.
class FriendPages {
 public:
  // Answers once, at the end or when the next page cannot be had.
  void fetch(std::function<void()> done);

  const QList<FriendListDataItem>& items() const { return items_; }
  // Whoever is not among the items is no friend.
  bool isWhole() const { return isWhole_; }

 private:
  void ask();
  bool take(const QList<FriendListDataItem>& page);

  QList<FriendListDataItem> items_;
  QSet<QString> uids_;
  bool isWhole_ = false;
  bool isShort_ = false;  // the last page was not full
  bool hasGaps_ = false;  // the server counts in pages of its own
  int page_ = 0;
  int doubted_ = -1;  // the page that was asked again, since it came empty
  std::function<void()> done_;
  LineCalls line_;
};

}  // namespace velmora
