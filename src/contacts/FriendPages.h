#pragma once

#include <QtCore/QSet>
#include <map>

#include "imsocket/friend/FriendItems.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Fetches the friend list, which the server tells in small pages and without saying how many there are: it ends with a
// page that tells nobody new. The first page goes alone; the more have come full, the more are under way at once. They
// are taken in their order.
class FriendPages {
 public:
  static constexpr int GROWTH = 3;  // pages under way for each one taken
  static constexpr int MOST_UNDER_WAY = 128;

  // Goes on behind the pages that it has. Answers once: false when the next page cannot be had.
  void fetch(std::function<void(bool ended)> done);

  const QList<FriendListDataItem>& items() const { return items_; }
  // Whoever is not among the items is no friend.
  bool isWhole() const { return isWhole_; }

 private:
  using Page = std::optional<QList<FriendListDataItem>>;  // nothing when it was refused, or told nothing

  void start();
  void askAhead();
  void takeArrived();
  bool take(const QList<FriendListDataItem>& page);
  void finish(bool ended);

  QList<FriendListDataItem> items_;
  QSet<QString> uids_;
  bool isWhole_ = false;
  bool isShort_ = false;                   // the last page that was taken was not full
  bool hasGaps_ = false;                   // the server counts in pages of its own
  int first_ = 0, taken_ = 0, asked_ = 0;  // pages: where this run began, and how far it is
  int doubted_ = -1;                       // the page that was asked again, since it came empty
  std::map<int, Page> arrived_;
  std::function<void(bool)> done_;
  LineCalls line_;
};

}  // namespace velmora
