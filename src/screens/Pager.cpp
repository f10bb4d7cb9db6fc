#include "screens/Pager.h"

#include "events/NewDay.h"
#include "mvc/Framework.h"
#include "runtime/UserInput.h"
#include "screens/Placeholder.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

Pager::Pager(const Paging& paging)
    : list(add<PullDropList>()),
      paging_(paging),
      placeholder_(add<Placeholder>([this] { onPlaceholderButton(); })),
      newDay_(Framework::listen(NEW_DAY, [this] {
        if (started_ && !destroyed()) refreshAtTop();
      })) {
  fillParent();
  list->fillParent();
  list->timeOutNum = std::numeric_limits<int>::max();  // a prompt such as "loading" stays until its request has ended
  list->addEventListener(PullDropList::START_REFRESH, [this](EventObject&) { refresh(); });
  list->addEventListener(PullDropList::START_LOADING, [this](EventObject&) { loadNext(); });
  list->list->addEventListener(ListBase::SCROLL, listener(this, &Pager::onScroll));
  list->list->addEventListener(ListBase::ITEM_CLICK, listener(this, &Pager::onTap));
}

void Pager::creationComplete() {
  HandleGroup::creationComplete();
  if (paging_.loadsAtOnce && !started_) refresh();
}

// --- The rows

bool Pager::isPrompt(int index) const {
  return index >= 0 && index < data().count() &&
         static_cast<const PullDropListDataItem&>(*data().item(index)).promptState != PullDropListDataItem::DATA;
}

int Pager::endOfRows() const {
  return std::max(firstRow(), data().count() - isPrompt(data().count() - 1));
}

Pager::Rows Pager::rows() const {
  Rows all;
  for (int i = firstRow(), end = endOfRows(); i < end; ++i) all.push_back(data().item(i));
  return all;
}

int Pager::indexOf(const QString& id) const {
  for (int i = firstRow(), end = endOfRows(); i < end && !id.isEmpty(); ++i)
    if (idOf(*data().item(i)) == id) return i;
  return -1;
}

std::shared_ptr<Item> Pager::rowWith(const QString& id) const {
  const int index = indexOf(id);
  return index < 0 ? nullptr : data().item(index);
}

void Pager::remove(const QString& id) {
  if (destroyed() || id.isEmpty()) return;
  removed_.insert(id);
  // Ignore a late answer to a request that has timed out. The server may have read that page before the deletion, and
  // the next page would then skip a record.
  if (failure_) dropRequest();
  const int index = indexOf(id);
  if (index < 0) return;
  data().removeAt(index);
  ++movedUp_;
  // Request the next page in these cases:
  // - It is being read now. The deletion has moved up the later records, so the answer could lack one of them. The new
  //   request replaces the one under way.
  // - No row is left, and more pages follow.
  if (wanted_ == NEXT_PAGE || (wanted_ == NOTHING && more_ && count() == 0)) return loadNext();
  showState();
}

void Pager::putFirst(const std::shared_ptr<Item>& record) {
  if (destroyed()) return;
  removed_.remove(idOf(*record));
  if (failure_) dropRequest();
  if (const int former = indexOf(idOf(*record)); former >= 0) data().removeAt(former);
  insert(firstRow(), {record});
  // Repeat the request of a first page that is under way: it may lack this record, which would then vanish from the
  // list.
  if (wanted_ == FIRST_PAGE) return request(FIRST_PAGE, 0);
  showState();
}

void Pager::onTap(IndexChangeEvent& event) {
  if (isPrompt(event.newIndex)) return;
  hasPicked_ = true;
  const auto record = data().item(event.newIndex);
  tapped(record);
}

// --- Requesting pages

void Pager::reload() {
  if (destroyed()) return;
  list->removeRefresh(false);
  data().clear();
  pages_ = 0;
  more_ = false;
  refresh();
}

void Pager::refreshAtTop() {
  isBehind_ = list->list->scrollPosition() > 0;
  if (isBehind_) return;
  // Whether the merchant waits for the first page, for example because they have pulled the list or it has no rows yet.
  const bool isAsked = wanted_ == FIRST_PAGE && !isUnasked_;
  refresh();
  isUnasked_ = !isAsked;
}

void Pager::refresh() {
  if (destroyed()) return;
  started_ = true;
  isBehind_ = hasPicked_ = false;
  removed_.clear();
  list->removeLoading();
  request(FIRST_PAGE, 0);
}

void Pager::loadNext() {
  const int back = (movedUp_ + paging_.pageSize - 1) / paging_.pageSize;
  request(NEXT_PAGE, std::max(0, pages_ - back));
}

// Loads the next page when the merchant has scrolled to the end of the list. PullDropList usually does that earlier,
// but not if the list is short, or if it has begun to load less than two seconds ago.
void Pager::onScroll(EventObject&) {
  const double position = list->list->scrollPosition();
  const bool down = position > std::exchange(position_, position) && position > 0;
  // The merchant has begun to read further down, and has not asked for this refresh. Put it off until they are back at
  // the top.
  if (isUnasked_ && wanted_ == FIRST_PAGE && position > 0) {
    dropRequest();
    wanted_ = NOTHING;
    isUnasked_ = false;
    isBehind_ = true;
    showState();
  }
  if (down && list->list->atEnd()) failure_ ? list->beginLoading() : list->beginLoadingNow();
  if (isBehind_ && position <= 0) refreshAtTop();
}

void Pager::request(Wanted wanted, int page) {
  dropRequest();
  wanted_ = wanted;
  isOutdated_ = isUnasked_ = false;
  failure_.reset();
  const bool isFirst = wanted == FIRST_PAGE;
  const bool readsAll = isFirst && paging_.refresh == Paging::SHOWN_ROWS;
  const int pages = readsAll ? std::max(1, (count() + paging_.pageSize - 1) / paging_.pageSize) : 1;
  requests().add(
      tokenFor(paging_.firstPage + page, pages * paging_.pageSize, isFirst),
      [=, this](const HandleTokenPtr& token) {
        afterTap([=, this] { token->failure() ? fail(wanted, *token->failure()) : take(wanted, page, pages, *token); });
      },
      [this, wanted] { fail(wanted, {ResultCode::FAIL_SERVER_DATA}); });
  showState();
}

void Pager::dropRequest() {
  requests().cancel();
  tapEnd_.stop();
}

// Called when the connection to the IM server is lost or back. When it is back, repeats a request that has failed.
void Pager::lineChanged(bool isUp) {
  if (destroyed()) return;
  if (!isUp || !failure_) return showState();
  lost_ == NEXT_PAGE ? loadNext() : refreshAtTop();
}

// Calls `run` as soon as no finger is about to tap on the list, which may be now. Otherwise, the rows could move under
// the finger, and the tap hit another record.
void Pager::afterTap(std::function<void()> run) {
  if (!isPressed(*list)) return run();
  tapEnd_.start(Clock::FRAME_MS, bound([this, run] { afterTap(run); }));
}

void Pager::take(Wanted wanted, int page, int pagesAsked, const HandleToken& token) {
  if (isOutdated_) return request(wanted, page);
  const bool isFirst = wanted == FIRST_PAGE;
  const double position = std::max(0.0, list->list->scrollPosition());
  if (isFirst && failure_) {
    // This answer has come after its time-out. If the merchant has scrolled down since, ignore the answer, and refresh
    // the list when they are back at the top.
    isBehind_ = position > 0;
    if (isBehind_) return;
  }
  const Arrived arrived = read(token);
  const int arrivedCount = int(arrived.rows.size());
  more_ = arrived.more.value_or(arrivedCount >= (paging_.end == Paging::SHORT_PAGE ? paging_.pageSize : 1));
  wanted_ = NOTHING;
  failure_.reset();
  const bool isRepeat = !isFirst && page < pages_;
  // Remember the rows that the merchant sees: they stay in place when rows come or go above them.
  struct Seen {
    QString id;
    int index;
    double top;
  };
  std::vector<Seen> seen;
  for (int at = list->list->firstIndex(); position > 0 && at < endOfRows() && list->list->rowAt(at); ++at)
    seen.push_back({idOf(*data().item(at)), at, list->list->rowAt(at)->y()});
  const std::shared_ptr<Item> selected = isUnasked_ || hasPicked_ ? list->list->selectedItem() : nullptr;
  list->removeLoading();
  Rows held;
  if (isFirst) {
    list->removeRefresh(!arrived.rows.empty());
    if (paging_.refresh == Paging::MERGED) held = rows();
    removeRows();
  }
  const Rows unseen = unseenAmong(arrived.rows);
  if (!unseen.empty()) insert(endOfRows(), unseen);
  const Rows older = unseenAmong(held);
  if (!older.empty()) insert(endOfRows(), older);
  Rows all = rows();
  const bool wasUnsorted = sort(all);
  if (wasUnsorted) {
    removeRows();
    insert(firstRow(), all);
  }
  if (isFirst || wasUnsorted) {
    // Scroll so that one of the visible rows stays in place. Choose the row whose index has changed the least: another
    // row may have moved to the top of the list, such as a refreshed post, and the list would jump there with it.
    std::erase_if(seen, [this](const Seen& row) { return indexOf(row.id) < 0; });
    const auto kept =
        std::ranges::min_element(seen, {}, [this](const Seen& row) { return std::abs(indexOf(row.id) - row.index); });
    if (selected) list->list->setSelectedIndex(indexOf(idOf(*selected)));
    kept == seen.end() ? list->list->scrollTo(position) : list->list->scrollToIndex(indexOf(kept->id), -kept->top);
  }
  // Whether the new first page overlaps the former rows: it contains some of them, and the others stay below it. If so,
  // no record is missing in between, and the next page to load is the same as before.
  const bool goesOn = !older.empty() && older.size() < held.size();
  if (!goesOn) {
    // Count the pages that have arrived, since a server may send fewer rows at once than were requested.
    pages_ = page + std::clamp(arrivedCount / paging_.pageSize, 1, pagesAsked);
    // Count the records that were deleted during this refresh. The server may have read this page before the deletions.
    // If so, each deletion has moved a record from the next page into this one, whose answer lacks it. Because of
    // movedUp_, loadNext() requests an earlier page number, and finds these records.
    movedUp_ = isFirst ? int(removed_.size()) : 0;
  }
  // Load the next page if the rows do not fill the list yet. But stop after a page without new rows: a server may send
  // the same page for every number, and loading would never end. A page that was only read a second time (isRepeat) is
  // no reason to stop.
  const bool goesNext = more_ && (unseen.empty() ? isRepeat : leavesRoom());
  showState();
  if (goesNext) count() > 0 ? list->beginLoadingNow() : loadNext();
  shown(token);
}

void Pager::removeRows() {
  if (count() > 0) data().removeAt(firstRow(), count());
}

Pager::Rows Pager::unseenAmong(const Rows& arrived) const {
  QSet<QString> seen = removed_;
  for (const auto& row : rows()) seen.insert(idOf(*row));
  Rows unseen;
  for (const auto& row : arrived) {
    const QString id = idOf(*row);
    if (id.isEmpty() || !seen.contains(id)) unseen.push_back(row);
    seen.insert(id);
  }
  return unseen;
}

bool Pager::leavesRoom() {
  list->validateNow();
  return list->list->contentHeight() < list->height();
}

void Pager::fail(Wanted wanted, const Failure& failure) {
  wanted_ = NOTHING;
  lost_ = wanted;
  isBehind_ = isBehind_ || isUnasked_;
  failure_ = failure;
  list->removeRefresh(false);
  list->removeLoading();
  showState();
  if (isUnasked_ || !ViewNavigator::instance().isSeen(*this)) return;
  if (!paging_.failedHint.isEmpty())
    showWarning(textOf(failure, paging_.failedHint));
  else if (count() > 0)
    showWarning(textOf(failure, paging_.failed));
}

void Pager::showState() {
  list->loadingSwitch = more_ && wanted_ == NOTHING;
  if (count() > 0 || !started_)
    placeholder_->hide();
  else if (wanted_ != NOTHING)
    placeholder_->showLoading(UserSession::instance().hasLostLine() ? Placeholder::NO_LINE : paging_.loading);
  else if (failure_)
    placeholder_->showFailed(textOf(*failure_, paging_.failed));
  else if (emptyAction_)
    placeholder_->showEmpty(paging_.empty, emptyCaption_);
  else
    placeholder_->showEmpty(paging_.empty);
}

void Pager::offerWhenEmpty(const QString& caption, std::function<void()> action) {
  emptyCaption_ = caption;
  emptyAction_ = std::move(action);
}

void Pager::onPlaceholderButton() {
  emptyAction_ && !failure_ ? emptyAction_() : reload();
}

const QString& Pager::notice() const {
  return placeholder_->text();
}

}  // namespace velmora
