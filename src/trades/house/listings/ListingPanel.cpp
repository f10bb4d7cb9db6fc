/*
 * Builds one list screen from a paged list, an optional batch bar and a layer of search results,
 * which share the same source and the same set of ticks. When a page arrives or the owner edits a
 * listing, the path ends in rowsChanged(): it updates the bar, repeats the search and then tells
 * the owner. The public callbacks are called without a check, so the owner must set them before
 * rows arrive or taps happen.
 */
#include "house/listings/ListingPanel.h"

#include "screens/Columns.h"
#include "screens/Placeholder.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr int postListPageSize = 35;

}  // namespace

ListingPanel::ListingPanel(const ListingSource& source) : source(source) {
  fillParent();
  const auto column = addColumn(*this);
  column->setPercentHeight(100);
  list_ = column->add<PagedList<ListingRow, ListingSource>>(
      VipHouseListViewEvent::GET_VIP_POSTLIST_EVENT,
      Paging{.pageSize = postListPageSize,
             .empty = source.kind->empty,
             .failed = "网络不给力哦~~~",
             .loadsAtOnce = false,
             .refresh = source.kind->isPromotion() ? Paging::FIRST_PAGE : Paging::SHOWN_ROWS});
  list_->list->setItemRenderer<ListingRow>(source.kind, selection_);
  list_->onTap = [this](const Listing& listing) { onTap(listing); };
  list_->onPage = [this](const auto&) { rowsChanged(); };
  // A kind without a batch leaves bar_ null. setBatchMode() then keeps the ticks hidden, so
  // onTap() reads the batch only where there is one.
  if (source.kind->batch) {
    bar_ = column->add<BatchBar>(source.kind->batch->confirm, selection_, [this] { return candidates(); });
    bar_->onOperate = [this] { onOperate(); };
  }
  maskLayer_ = add<FoundRows<ListingRow>>(source.kind);
  maskLayer_->onTap = [this](const Listing& listing) { onOpen(listing); };
  maskLayer_->onTapBeside = [this] { onSearchLeft(); };
}

void ListingPanel::load() {
  const bool isUnasked = !list_->filter().kind;
  if (locked_) return;
  // An empty list has a notice too, so it is requested again each time it is shown.
  if (isUnasked || !list_->notice().isEmpty()) return list_->setFilter(source);
  // Load the list again if the refresh count of a row is unknown. This happens, for example, when the broker has pushed
  // a listing: its row was then added to the list of pushed listings without a count.
  const auto count = source.kind->refreshes;
  if (count && std::ranges::any_of(list_->records(), [&](const Listing& row) { return (*row).*count < 0; }))
    list_->refresh();
}

void ListingPanel::refresh() {
  if (list_->filter().kind) list_->refresh();
}

void ListingPanel::refreshAtTop() {
  if (list_->filter().kind) list_->refreshAtTop();
}

void ListingPanel::lock(const QString& reason) {
  // If this is set before the first load(), the filter never gets a kind, so refresh(),
  // refreshAtTop() and prepend() do nothing either.
  locked_ = true;
  add<Placeholder>([] {})->showReason(reason);
}

// Batch mode: ticking several listings, to push or refresh them together

QStringList ListingPanel::candidates() const {
  QStringList ids;
  for (const Listing& listing : list_->records())
    if (source.kind->batch->takes(*listing)) ids.append(listing->tid);
  return ids;
}

std::vector<Listing> ListingPanel::ticked() const {
  std::vector<Listing> listings;
  // Ticks are kept by id, so a ticked listing that has left the list is skipped here.
  for (const QString& tid : bar_->ticked())
    if (const Listing listing = list_->find(tid)) listings.push_back(listing);
  return listings;
}

void ListingPanel::onTap(const Listing& listing) {
  if (!selection_->areShown()) return onOpen(listing);
  if (!source.kind->batch->takes(*listing)) return showWarning("信息已推送过");
  selection_->set(listing->tid, !selection_->has(listing->tid));
}

// Searching and updating the rows

void ListingPanel::search(const QString& text) {
  searched_ = text;
  showFound();
}

void ListingPanel::showFound() {
  maskLayer_->search(list_->records(), searched_);
}

void ListingPanel::prepend(const Listing& listing) {
  // A notice other than the empty text means that loading failed. Such a list stays as it is,
  // while a list that loaded without listings takes the new row.
  const bool hasFailed = !list_->notice().isEmpty() && !isEmpty();
  if (!list_->filter().kind || hasFailed || has(listing->tid)) return;
  list_->prepend(listing);
  rowsChanged();
}

void ListingPanel::remove(const QString& tid) {
  list_->remove(tid);
  rowsChanged();
}

void ListingPanel::change(const QString& tid, const std::function<void(HousePostLstData&)>& edit) {
  list_->change(tid, edit);
  redraw(tid);
}

// Without the listing this returns before rowsChanged(), so an owner can pass one id to all its
// panels and hears only from those that have it.
void ListingPanel::redraw(const QString& tid) {
  const Listing listing = list_->find(tid);
  if (!listing) return;
  list_->redraw(*listing);
  maskLayer_->redraw(*listing);
  rowsChanged();
}

void ListingPanel::rowsChanged() {
  if (bar_) bar_->update();
  // The results were found in the earlier rows, so the last search text is applied again.
  showFound();
  onChange();
}

}  // namespace velmora
