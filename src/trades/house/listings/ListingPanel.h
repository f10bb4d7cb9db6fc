#pragma once

#include "house/listings/ListingRow.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "screens/PagedList.h"
#include "screens/batch/BatchBar.h"
#include "screens/batch/FoundRows.h"

namespace velmora {

// One list of listings with all that is its own: its pages, its ticks with their bar, and what a search finds in it.
class ListingPanel : public Group {
 public:
  explicit ListingPanel(const ListingSource& source);

  const ListingSource source;

  std::function<void(const Listing&)> onOpen;  // a tap outside batch mode
  std::function<void()> onOperate;             // the button of the batch bar
  std::function<void()> onChange;              // rows have come or gone
  std::function<void()> onSearchLeft;          // a tap beside the results

  // Asks for the first page, unless there are whole rows or they are on their way.
  void load();
  // As a pull does, if it was asked for at all.
  void refresh();
  // The same for what is new at its top: who reads further down keeps his rows until he is back there.
  void refreshAtTop();
  // It is never loaded, and says why.
  void lock(const QString& reason);
  bool hasRows() const { return list_->count() > 0; }
  bool has(const QString& tid) const { return list_->find(tid) != nullptr; }
  // The server has said so.
  bool isEmpty() const { return list_->notice() == source.kind->empty; }

  void setBatchMode(bool on) { selection_->setShown(on && bar_); }
  std::vector<Listing> ticked() const;
  void tick(const QString& tid, bool ticked) { selection_->set(tid, ticked); }
  // The empty text ends it.
  void search(const QString& text);
  bool showsResults() const { return maskLayer_->visible(); }

  // What has happened to one listing. A list that has not come yet needs no telling.
  void prepend(const Listing& listing);
  void remove(const QString& tid);
  void change(const QString& tid, const std::function<void(HousePostLstData&)>& edit);
  void redraw(const QString& tid);

 private:
  QStringList candidates() const;
  void onTap(const Listing& listing);
  void showFound();
  void rowsChanged();

  const std::shared_ptr<BatchSelection> selection_ = std::make_shared<BatchSelection>();
  std::shared_ptr<PagedList<ListingRow, ListingSource>> list_;
  std::shared_ptr<BatchBar> bar_;
  std::shared_ptr<FoundRows<ListingRow>> maskLayer_;
  QString searched_;
  bool locked_ = false;
};

}  // namespace velmora
