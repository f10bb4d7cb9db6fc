#include "house/listings/ListingPanel.h"

#include "screens/Hints.h"
#include "screens/Placeholder.h"

namespace velmora {
namespace {

constexpr int LISTINGS_ON_A_PAGE = 35;

template <class Part>
std::shared_ptr<Part> addFilling(Group& parent) {
  const auto part = parent.add<Part>();
  part->setPercentWidth(100);
  part->setPercentHeight(100);
  return part;
}

}  // namespace

ListingPanel::ListingPanel(const ListingSource& source) : source(source) {
  setPercentWidth(100);
  setPercentHeight(100);
  const auto column = addFilling<VGroup>(*this);
  column->setGap(0);
  list_ = column->add<PagedList<ListingRow, ListingSource>>(VipHouseListViewEvent::GET_VIP_POSTLIST_EVENT,
                                                            Paging{.pageSize = LISTINGS_ON_A_PAGE,
                                                                   .empty = source.kind->empty,
                                                                   .failed = "网络不给力哦~~~",
                                                                   .loadsAtOnce = false});
  list_->list->setItemRenderer<ListingRow>(source.kind, ticks_);
  list_->onTap = [this](const Listing& listing) { onTap(listing); };
  list_->onPage = [this](const auto&) { rowsChanged(); };
  if (source.kind->batch) {
    bar_ = column->add<BatchBar>(source.kind->batch->confirm, ticks_, [this] { return candidates(); });
    bar_->onOperate = [this] { onOperate(); };
  }
  addResults();
}

void ListingPanel::addResults() {
  results_ = addFilling<Group>(*this);
  results_->setBackgroundColor(0xFFFFFF);
  results_->setVisible(false);
  results_->addEventListener(TouchEvent::CLICK, [this](EventObject& event) {
    if (!dynamic_cast<ListingRow*>(event.target())) onSearchLeft();
  });
  const auto list = addFilling<List>(*results_);
  list->setRenderer<ListingRow>(source.kind);
  list->setItems(found_);
  list->addEventListener(ListBase::ITEM_CLICK, [this](EventObject& event) {
    onOpen(found_->at(static_cast<IndexChangeEvent&>(event).newIndex));
  });
}

void ListingPanel::load() {
  const bool isUnasked = !list_->filter().kind;
  if (!locked_ && (isUnasked || !list_->notice().isEmpty())) list_->setFilter(source);
}

void ListingPanel::lock(const QString& reason) {
  locked_ = true;
  add<Placeholder>([] {})->showReason(reason);
}

// Batch mode

QStringList ListingPanel::candidates() const {
  QStringList ids;
  for (const Listing& listing : list_->records())
    if (source.kind->batch->takes(*listing)) ids.append(listing->tid);
  return ids;
}

std::vector<Listing> ListingPanel::ticked() const {
  std::vector<Listing> listings;
  for (const QString& tid : bar_->ticked())
    if (const Listing listing = list_->find(tid)) listings.push_back(listing);
  return listings;
}

void ListingPanel::onTap(const Listing& listing) {
  if (!ticks_->areShown()) return onOpen(listing);
  if (!source.kind->batch->takes(*listing)) return showWarning("信息已推送过");
  ticks_->set(listing->tid, !ticks_->has(listing->tid));
}

// The rows

void ListingPanel::search(const QString& text) {
  searched_ = text;
  std::vector<Listing> found = list_->records();
  std::erase_if(found, [&](const Listing& listing) { return text.isEmpty() || !listing->title.contains(text); });
  if (found != found_->toVector()) found_->setItems(found);
  results_->setVisible(!found.empty());
}

void ListingPanel::prepend(const Listing& listing) {
  if (!(hasRows() || isEmpty()) || list_->find(listing->tid)) return;
  list_->prepend(listing);
  rowsChanged();
}

void ListingPanel::remove(const QString& tid) {
  list_->remove(tid);
  rowsChanged();
}

void ListingPanel::change(const QString& tid, const std::function<void(HousePostLstData&)>& edit) {
  const Listing listing = list_->find(tid);
  if (!listing) return;
  edit(*listing);
  list_->redraw(*listing);
  found_->itemUpdated(listing.get());
  rowsChanged();
}

void ListingPanel::rowsChanged() {
  if (bar_) bar_->update();
  search(searched_);
  onChange();
}

}  // namespace velmora
