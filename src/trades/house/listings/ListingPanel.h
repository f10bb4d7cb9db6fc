#pragma once

#include "house/listings/ListingRow.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "screens/PagedList.h"
#include "screens/batch/BatchBar.h"
#include "screens/batch/FoundRows.h"

namespace velmora {

// One list of listings, and the results of a search in it. In batch mode, the broker can tick rows, and a bar below has
// the button that pushes or refreshes the ticked listings.
class ListingPanel : public Group {
 public:
  explicit ListingPanel(const ListingSource& source);

  const ListingSource source;

  std::function<void(const Listing&)> onOpen;  // called when a listing is tapped outside batch mode
  std::function<void()> onOperate;             // called by the button of the batch bar
  std::function<void()> onChange;              // called when the rows have changed
  std::function<void()> onSearchLeft;          // called at a tap beside the search results

  // Call it when the list is shown. Requests the listings if they are missing, or if the refresh count of one is
  // unknown.
  void load();
  // Requests the listings again, as if the merchant had pulled the list. Does nothing if they were never requested.
  void refresh();
  // Requests the listings again, but waits until the merchant has scrolled back to the top, so that nothing moves while
  // they read. Does nothing if the listings were never requested.
  void refreshAtTop();
  // Call it if the broker's membership does not include this list. Shows the reason in place of the list, which is then
  // never loaded.
  void lock(const QString& reason);
  bool hasRows() const { return list_->count() > 0; }
  bool has(const QString& tid) const { return list_->find(tid) != nullptr; }
  // Whether the list is loaded and there are no listings.
  bool isEmpty() const { return list_->notice() == source.kind->empty; }

  void setBatchMode(bool on) { selection_->setShown(on && bar_); }
  std::vector<Listing> ticked() const;
  void tick(const QString& tid, bool ticked) { selection_->set(tid, ticked); }
  // Shows the loaded listings whose title contains the text. An empty text ends the search.
  void search(const QString& text);
  bool showsResults() const { return maskLayer_->visible(); }

  // Update the list after a change of one listing. A list that was never requested needs no update.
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
