#include "contacts/FriendPages.h"

#include "contacts/Disposers.h"

namespace velmora {

void FriendPages::fetch(std::function<void(bool)> done) {
  done_ = std::move(done);
  start();
}

void FriendPages::start() {
  line_.cancel();
  arrived_.clear();
  first_ = asked_ = taken_;
  askAhead();
}

void FriendPages::askAhead() {
  const int underWay = isShort_ ? 1 : std::clamp((taken_ - first_) * GROWTH, 1, MOST_UNDER_WAY);
  while (asked_ < taken_ + underWay) {
    const int page = asked_++;
    const auto arrive = [this, page](const Outcome<FriendGetListResp>& reply) {
      arrived_[page] = reply ? Page(reply->list) : Page();
      takeArrived();
    };
    FriendDispose::getFriendList(line_, arrive, page, underWay > 1);
  }
}

void FriendPages::takeArrived() {
  while (auto next = arrived_.extract(taken_)) {
    const Page& page = next.mapped();
    // So many at once may have been too much for the server or the line: only a page that was asked alone has failed.
    if (!page) return taken_ > first_ ? start() : finish(false);
    // One that has lost what it told reads like the end. Asked again, it may tell it.
    if (page->isEmpty() && !isShort_ && std::exchange(doubted_, taken_) != taken_) return start();
    if (!take(*page)) return finish(true);
    ++taken_;
  }
  askAhead();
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

void FriendPages::finish(bool ended) {
  line_.cancel();
  std::exchange(done_, nullptr)(ended);
}

}  // namespace velmora
