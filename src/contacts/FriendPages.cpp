#include "contacts/FriendPages.h"

#include "contacts/Disposers.h"

namespace velmora {

void FriendPages::fetch(std::function<void()> done) {
  done_ = std::move(done);
  ask();
}

void FriendPages::ask() {
  const auto arrive = [this](const Outcome<FriendGetListResp>& page) {
    if (!page) return std::exchange(done_, nullptr)();
    // An empty page means that the list ends here, or that the page's content was lost on the way. Request the page
    // once more to find out, unless the page before was not full.
    if (page->list.isEmpty() && !isShort_ && std::exchange(doubted_, page_) != page_) return ask();
    if (!take(page->list)) return std::exchange(done_, nullptr)();
    ++page_;
    ask();
  };
  FriendDispose::getFriendList(line_, arrive, page_);
}

// Adds the page to the list. Returns false if the page contains no new friends: then no further page is requested. The
// server may have left out friends nevertheless. `isWhole_` says whether the list is complete.
bool FriendPages::take(const QList<FriendListDataItem>& page) {
  const qsizetype before = items_.size();
  for (const FriendListDataItem& item : page) {
    if (!uids_.contains(item.uid)) items_.append(item);
    uids_.insert(item.uid);
  }
  const bool tellsMore = items_.size() > before;
  if (tellsMore && isShort_) hasGaps_ = true;
  isWhole_ = !tellsMore && !hasGaps_ && (page.isEmpty() || isShort_);
  isShort_ = page.size() != FriendGetListReq().pageSize;
  return tellsMore;
}

}  // namespace velmora
