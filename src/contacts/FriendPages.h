#pragma once

#include <QtCore/QSet>

#include "imsocket/friend/FriendItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Fetches the friend list page by page. The server does not say how many pages there are: the list ends with the first
// page without new friends.
class FriendPages {
 public:
  // Calls `done` once: at the end of the list, or when a page could not be fetched.
  void fetch(std::function<void()> done);

  const QList<FriendListDataItem>& items() const { return items_; }
  // Whether the list is complete: then anybody who is not among the items is no friend. Before you delete contacts for
  // this reason, check with TimeStampDispose that the list has not changed on the server meanwhile.
  bool isWhole() const { return isWhole_; }

 private:
  void ask();
  bool take(const QList<FriendListDataItem>& page);

  QList<FriendListDataItem> items_;
  QSet<QString> uids_;
  bool isWhole_ = false;
  bool isShort_ = false;  // the page that was fetched last was not full
  // Whether the server may have left out friends: a page that was not full was not the last one.
  bool hasGaps_ = false;
  int page_ = 0;
  int doubted_ = -1;  // an empty page that was requested again, in case its content had been lost; -1 if none
  std::function<void()> done_;
  LineCalls line_;
};

}  // namespace velmora
