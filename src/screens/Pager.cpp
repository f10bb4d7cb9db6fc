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
  list->timeOutNum = std::numeric_limits<int>::max();  // a prompt ends with its request
  list->addEventListener(PullDropList::START_REFRESH, [this](EventObject&) { refresh(); });
  list->addEventListener(PullDropList::START_LOADING, [this](EventObject&) { loadNext(); });
  list->list->addEventListener(ListBase::SCROLL, listener(this, &Pager::onScroll));
  list->list->addEventListener(ListBase::ITEM_CLICK, listener(this, &Pager::onTap));
}

void Pager::creationComplete() {
  HandleGroup::creationComplete();
  if (paging_.loadsAtOnce && !started_) refresh();
}

// The rows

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
  if (failure_) dropRequest();  // what still comes of it may have been cut before
  const int index = indexOf(id);
  if (index < 0) return;
  data().removeAt(index);
  ++movedUp_;
  // The page on its way may have been cut before the record went.
  if (wanted_ == NEXT_PAGE || (wanted_ == NOTHING && more_ && count() == 0)) return loadNext();
  showState();
}

void Pager::putFirst(const std::shared_ptr<Item>& record) {
  if (destroyed()) return;
  removed_.remove(idOf(*record));
  if (failure_) dropRequest();
  if (const int former = indexOf(idOf(*record)); former >= 0) data().removeAt(former);
  insert(firstRow(), {record});
  // The first page on its way may have been cut before the record came, and would take its place.
  if (wanted_ == FIRST_PAGE) return request(FIRST_PAGE, 0);
  showState();
}

void Pager::onTap(IndexChangeEvent& event) {
  if (isPrompt(event.newIndex)) return;
  hasPicked_ = true;
  const auto record = data().item(event.newIndex);
  tapped(record);
}

// The pages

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
  const bool isAsked = wanted_ == FIRST_PAGE && !isUnasked_;  // he has pulled, or waits for the first rows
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

// The list by itself loads nothing while it is shorter than twice its height, nor twice within a moment.
void Pager::onScroll(EventObject&) {
  const double position = list->list->scrollPosition();
  const bool down = position > std::exchange(position_, position) && position > 0;
  if (isUnasked_ && wanted_ == FIRST_PAGE && position > 0) {  // he has begun to read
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

// What a broken line has cut off is asked for once more.
void Pager::lineChanged(bool isUp) {
  if (destroyed()) return;
  if (!isUp || !failure_) return showState();
  lost_ == NEXT_PAGE ? loadNext() : refreshAtTop();
}

// Between the two ends of a tap on the list its records stay the same.
void Pager::afterTap(std::function<void()> run) {
  if (!isPressed(*list)) return run();
  tapEnd_.start(Clock::FRAME_MS, bound([this, run] { afterTap(run); }));
}

void Pager::take(Wanted wanted, int page, int pagesAsked, const HandleToken& token) {
  if (isOutdated_) return request(wanted, page);
  const bool isFirst = wanted == FIRST_PAGE;
  const double position = std::max(0.0, list->list->scrollPosition());
  if (isFirst && failure_) {
    isBehind_ = position > 0;  // he has read that it failed, and has gone on with the rows that he has
    if (isBehind_) return;
  }
  const Arrived arrived = read(token);
  const int arrivedCount = int(arrived.rows.size());
  more_ = arrived.more.value_or(arrivedCount >= (paging_.end == Paging::SHORT_PAGE ? paging_.pageSize : 1));
  wanted_ = NOTHING;
  failure_.reset();
  const bool isRepeat = !isFirst && page < pages_;
  // What comes and goes elsewhere moves none of the rows that he reads.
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
    // One that he has refreshed may have gone to the top; the others tell where he is.
    std::erase_if(seen, [this](const Seen& row) { return indexOf(row.id) < 0; });
    const auto kept =
        std::ranges::min_element(seen, {}, [this](const Seen& row) { return std::abs(indexOf(row.id) - row.index); });
    if (selected) list->list->setSelectedIndex(indexOf(idOf(*selected)));
    kept == seen.end() ? list->list->scrollTo(position) : list->list->scrollToIndex(indexOf(kept->id), -kept->top);
  }
  // Where they overlap, the rows that were held go on from the new ones.
  const bool goesOn = !older.empty() && older.size() < held.size();
  if (!goesOn) {
    // A server may send fewer rows at once than it was asked for.
    pages_ = page + std::clamp(arrivedCount / paging_.pageSize, 1, pagesAsked);
    // A first page that was cut before a record went still counts that record.
    movedUp_ = isFirst ? int(removed_.size()) : 0;
  }
  // Only while it gets somewhere: a server may answer every number with the same page.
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
