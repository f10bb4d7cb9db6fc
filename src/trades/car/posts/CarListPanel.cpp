/*
 * Keeps a paged list and the search results over it in step. A new page, an added or removed post
 * and an edit all end in rowsChanged(), which repeats the last search on the present rows and then
 * calls onChange. The owner has to set the callbacks before load(), since calling an empty
 * std::function throws.
 */
#include "car/posts/CarListPanel.h"

namespace velmora {
namespace {

constexpr int GET_LIST_SIZE = 20;

}  // namespace

CarListPanel::CarListPanel(const CarListKind& kind, const std::shared_ptr<const BatchSelection>& selection)
    : kind(kind),
      list_(add<PagedList<MyPostListItemRenderer, const CarListKind*>>(
          CarListEvent::GET_MY_POST_LIST_DATA_EVENT,
          Paging{.pageSize = GET_LIST_SIZE, .empty = kind.empty, .loadsAtOnce = false, .refresh = Paging::SHOWN_ROWS})),
      results_(add<FoundRows<MyPostListItemRenderer>>(kind.badge)) {
  fillParent();
  list_->list->setItemRenderer<MyPostListItemRenderer>(kind.badge, selection);
  list_->list->addEventListener(PullDropList::START_REFRESH, [this](EventObject&) { onPull(); });
  list_->onTap = [this](const OwnCar& car) { onTap(car); };
  list_->onPage = [this](const auto&) { rowsChanged(); };
  results_->onTap = [this](const OwnCar& car) { onFoundTap(car); };
}

void CarListPanel::load() {
  // The first call sets the filter, which starts the first read. Later calls find it set and
  // refresh.
  list_->filter() ? list_->refresh() : list_->setFilter(&kind);
}

void CarListPanel::search(const QString& text) {
  searched_ = text;
  showFound();
}

void CarListPanel::showFound() {
  results_->search(cars(), searched_);
}

void CarListPanel::put(const OwnCar& car) {
  if (list_->find(car->postID)) return;
  list_->prepend(car);
  rowsChanged();
}

void CarListPanel::remove(const QString& postID) {
  list_->remove(postID);
  rowsChanged();
}

void CarListPanel::change(const QString& postID, const Edit& edit) {
  list_->outdate();
  learn(postID, edit);
}

void CarListPanel::learn(const QString& postID, const Edit& edit) {
  if (const OwnCar car = list_->find(postID)) {
    edit(*car);
    list_->redraw(*car);
    results_->redraw(*car);
  }
  // Runs even if the post is not among the loaded rows. After an edit, the title may match the
  // search text, or no longer match it.
  rowsChanged();
}

void CarListPanel::rowsChanged() {
  showFound();
  onChange();
}

}  // namespace velmora
