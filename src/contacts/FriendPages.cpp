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
    // One that has lost what it told reads like the end. Asked again, it may tell it.
    if (page->list.isEmpty() && !isShort_ && std::exchange(doubted_, page_) != page_) return ask();
    if (!take(page->list)) return std::exchange(done_, nullptr)();
    ++page_;
    ask();
  };
  FriendDispose::getFriendList(line_, arrive, page_);
}

// True when another page may be behind it. When a full one says the same again, nobody knows where the list ends, and
// when more follows a short one, nobody knows what lies between them.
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
