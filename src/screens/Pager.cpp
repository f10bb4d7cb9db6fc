#include "screens/Pager.h"

#include "events/NewDay.h"
#include "mvc/Framework.h"
#include "runtime/Finger.h"
#include "screens/Placeholder.h"
#include "services/changes/Refusals.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

constexpr qint64 ELSEWHERE_MS = 30'000;  // sooner hardly anybody changes a record on another device

// By the time of day, which may be set back: the ticks stand still while the device sleeps.
bool isOld(qint64 cameAt) {
  return std::abs(Clock::instance().now() - cameAt) > ELSEWHERE_MS;
}

}  // namespace

Pager::Pager(const Paging& paging)
    : list(add<PullDropList>()),
      paging_(paging),
      placeholder_(add<Placeholder>([this] { onPlaceholderButton(); })),
      refused_(Framework::listen(CHANGE_REFUSED,
                                 [this] {
                                   if (count() > 0) readAnew();
                                 })),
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
  ApplicationInfo::stage()->addEventListener(Stage::ACTIVATE, listener(this, &Pager::onBack));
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

void Pager::reloadInPlace() {
  const ListBase& shown = *list->list;
  const int row = shown.firstIndex() - firstRow();
  std::optional<Place> place = returnTo_;  // the rows may still be on their way back to it
  if (!place && (row > 0 || shown.firstAway() > 0)) place = {row, shown.firstAway(), row + shown.numRows()};
  reload();
  returnTo_ = place;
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
  isBehind_ = isAnew_ = hasPicked_ = false;
  returnTo_.reset();
  removed_.clear();
  list->removeLoading();
  request(FIRST_PAGE, 0);
}

// He may have worked on another device meanwhile.
void Pager::onBack(EventObject&) {
  if (started_ && !destroyed() && wanted_ == NOTHING && isOld(cameAt_)) refreshAtTop();
}

void Pager::setReadingOn(bool on) {
  isReadingOn_ = on;
  if (on) list->beginLoadingNow();
}

// What somebody else has removed meanwhile has moved rows up, too: after a while the last page is read again first.
void Pager::loadNext() {
  const int back = std::max(int(isOld(cameAt_)), (movedUp_ + paging_.pageSize - 1) / paging_.pageSize);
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
  if (page == 0) anew_.clear();
  const bool isFirst = wanted == FIRST_PAGE && page == 0;
  const bool readsAll = isFirst && paging_.refresh == Paging::SHOWN_ROWS;
  const int pages = readsAll ? std::max(1, (count() + paging_.pageSize - 1) / paging_.pageSize) : 1;
  requests().add(
      tokenFor(paging_.firstPage + page, pages * paging_.pageSize, isFirst),
      [this, page, pages](const HandleTokenPtr& token) {
        afterTap([=, this] { token->failure() ? fail(*token->failure()) : take(page, pages, *token); });
      },
      [this] { fail({ResultCode::FAIL_SERVER_DATA}); });
  showState();
}

void Pager::dropRequest() {
  requests().cancel();
  tapEnd_.stop();
}

// What has failed meanwhile is asked for again by itself.
void Pager::lineChanged(bool isUp) {
  if (destroyed()) return;
  if (isUp && failure_) return count() > 0 ? refreshAtTop() : refresh();
  showState();
}

void Pager::readAnew() {
  if (destroyed() || !started_) return;
  if (returnTo_ || (wanted_ == FIRST_PAGE && !isUnasked_)) return outdate();
  refresh();
  isAnew_ = true;
}

// Between the two ends of a tap on the list its records stay the same.
void Pager::afterTap(std::function<void()> run) {
  if (!isPressed(*list)) return run();
  tapEnd_.start(Clock::FRAME_MS, bound([this, run] { afterTap(run); }));
}

void Pager::take(int page, int pagesAsked, const HandleToken& token) {
  if (isOutdated_) return request(wanted_, wanted_ == FIRST_PAGE ? 0 : page);
  Arrived arrived = read(token);
  const int arrivedCount = int(arrived.rows.size());
  more_ = arrived.more.value_or(arrivedCount >= (paging_.end == Paging::SHORT_PAGE ? paging_.pageSize : 1));
  if (isAnew_) {
    anew_.insert(anew_.end(), arrived.rows.begin(), arrived.rows.end());
    const int seen = list->list->firstIndex() - firstRow() + list->list->numRows();
    if (more_ && arrivedCount > 0 && int(anew_.size()) < seen) return request(FIRST_PAGE, page + 1);
    arrived.rows = std::exchange(anew_, {});
  }
  cameAt_ = Clock::instance().now();
  const bool isFirst = std::exchange(wanted_, NOTHING) == FIRST_PAGE;
  const bool isRepeat = !isFirst && page < pages_;
  const bool isAnew = std::exchange(isAnew_, false);
  const bool staysInPlace = !isFirst || isAnew || paging_.refresh == Paging::SHOWN_ROWS;
  const double position = staysInPlace ? std::max(0.0, list->list->scrollPosition()) : 0;
  // What comes and goes elsewhere moves none of the rows that he reads.
  struct Seen {
    QString id;
    int index;
    double top;
  };
  std::vector<Seen> seen;
  for (int at = list->list->firstIndex(); position > 0 && at < endOfRows() && list->list->rowAt(at); ++at)
    seen.push_back({idOf(*data().item(at)), at, list->list->rowAt(at)->y()});
  const std::shared_ptr<Item> selected = isUnasked_ || isAnew || hasPicked_ ? list->list->selectedItem() : nullptr;
  list->removeLoading();
  Rows held;
  if (isFirst) {
    list->removeRefresh(!arrived.rows.empty());
    if (paging_.refresh == Paging::MERGED && !isAnew) held = rows();
    removeRows();
  }
  if (isRepeat) {  // what is new above the rows that he has comes with a refresh
    const auto placeOf = [this](const auto& row) { return indexOf(idOf(*row)); };
    const auto last = std::ranges::max_element(arrived.rows, {}, placeOf);
    if (last != arrived.rows.end() && placeOf(*last) >= 0) arrived.rows.erase(arrived.rows.begin(), last + 1);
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
  const auto isShort = [this] { return isReadingOn_ || (returnTo_ ? count() < returnTo_->rowsNeeded : leavesRoom()); };
  const bool goesNext = more_ && (unseen.empty() ? isRepeat : isShort());
  if (returnTo_ && !goesNext) {
    list->list->scrollToIndex(std::min(firstRow() + returnTo_->row, endOfRows() - 1), returnTo_->away);
    returnTo_.reset();
  }
  showState();
  if (goesNext) count() > 0 && !returnTo_ ? list->beginLoadingNow() : loadNext();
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

void Pager::fail(const Failure& failure) {
  wanted_ = NOTHING;
  const bool isHis = !std::exchange(isUnasked_, false) && !std::exchange(isAnew_, false);
  isBehind_ = isBehind_ || !isHis;
  returnTo_.reset();
  failure_ = failure;
  list->removeRefresh(false);
  list->removeLoading();
  showState();
  onFailure();
  if (!isHis || !ViewNavigator::instance().isInFront(*this)) return;
  if (!paging_.failedHint.isEmpty())
    showWarning(textOf(failure, count() > 0 || paging_.failed.isEmpty() ? paging_.failedHint : paging_.failed));
  else if (count() > 0)
    showWarning(textOf(failure, paging_.failed));
}

void Pager::showState() {
  list->loadingSwitch = more_ && wanted_ == NOTHING;
  if ((count() > 0 && !returnTo_) || !started_)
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
