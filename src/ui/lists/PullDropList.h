#pragma once

#include "model/PullDropListDataItem.h"
#include "runtime/Guard.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/component/List.h"

namespace velmora {

// A list that the user pulls down to refresh, and that loads more rows at its end. It only sends events, and none while
// it is empty: the screen has to fetch the first rows without an event.
//
//   list->setItemRenderer<PostRow>();  // derived from PullDropListRenderer
//   list->setData(posts);              // a ListOf records derived from PullDropListDataItem
//   START_REFRESH: fetch the first page, then removeRefresh(), then fill posts
//   START_LOADING: fetch the next page, then removeLoading(), then addNewDataItem(page)
//
// It also sends ListBase::SELECT when a tap has selected another row.
class PullDropList : public Group {
 public:
  static constexpr char START_REFRESH[] = "startRefresh";
  static constexpr char START_LOADING[] = "startLoading";
  // Sent if a refresh or a loading has not ended in time (timeOutNum). The list then ends it by itself.
  static constexpr char REFRESH_TIME_OUT[] = "refreshTimeOut";
  static constexpr char LOADING_TIME_OUT[] = "loadingTimeOut";

  PullDropList();
  ~PullDropList() override;

  // Shows these records in place of the former ones. If the list is refreshing or loading more, the row that says so
  // disappears. Call removeRefresh() or removeLoading() all the same, or the list still reports a time-out.
  template <class Row>
  void setData(const std::shared_ptr<ListOf<Row>>& data) {
    static_assert(std::is_base_of_v<PullDropListDataItem, Row> && std::is_default_constructible_v<Row>,
                  "the prompts are blank records of the same type");
    show(data, [](ItemList& rows, int index, quint32 state) {
      const auto prompt = std::make_shared<Row>();
      prompt->promptState = state;
      static_cast<ListOf<Row>&>(rows).insertAt(index, prompt);
    });
  }
  void setData(std::nullptr_t) { show(nullptr, {}); }
  const std::shared_ptr<ItemList>& data() const { return data_; }
  template <class Row>
  void addNewDataItem(const std::vector<std::shared_ptr<Row>>& items) {
    if (!data_) setData(std::make_shared<ListOf<Row>>());
    const auto rows = std::dynamic_pointer_cast<ListOf<Row>>(data_);
    if (!rows) throw Error("the list shows records of another type");
    const auto last = row(rows->count() - 1);
    const bool loading = last && last->promptState != PullDropListDataItem::DATA;
    rows->insertAt(rows->count() - loading, items);  // above the loading prompt, if that is still the last row
  }

  template <class Renderer, class... Args>
  void setItemRenderer(Args... args) {
    list->setRenderer<Renderer>(args...);
  }

  // Ends a refresh. If `showDone` is true, the first row says for a second that the refresh was successful: leave it in
  // place when you fill in the new records.
  void removeRefresh(bool showDone = true);
  // Both load more rows, as if the user had scrolled to the end of the list. They do nothing if the list is empty.
  // beginLoading() also does nothing if the last loading began less than two seconds ago.
  void beginLoading();
  void beginLoadingNow();
  void removeLoading();
  void destroy() override;

  const std::shared_ptr<List> list;             // the list inside: use it for the selection, and to scroll to a row
  const std::shared_ptr<HGroup> refreshPrompt;  // shown above the first row while the list is pulled down
  const std::shared_ptr<Label> label;           // the text in refreshPrompt

  qint64 timeOutNum = 10000;  // how long a refresh or a loading may take, in milliseconds
  bool refreshSwitch = true;
  bool loadingSwitch = true;
  // If true, the list loads more rows when less than its own height is left to scroll. If false, it waits until less
  // than its height minus 220 design units is left. Scrolling loads nothing if the rows fill at most two list heights.
  bool isAutoLoad = true;

 protected:
  void createChildren() override;

 private:
  using InsertPrompt = std::function<void(ItemList& rows, int index, quint32 state)>;

  void show(const std::shared_ptr<ItemList>& data, InsertPrompt insertPrompt);
  std::shared_ptr<PullDropListDataItem> row(int index) const;
  void removePrompts();
  void onScroll(EventObject& event);
  void followPull(double position);
  void onRelease(EventObject& event);
  void onSelect(IndexChangeEvent& event);
  void setReadyToRefresh(bool ready);
  void beginRefresh();
  void timeOut(Timer& timer, const char* type, void (PullDropList::*end)());
  void endRefresh() { removeRefresh(false); }

  std::shared_ptr<ItemList> data_;
  InsertPrompt insertPrompt_;
  bool startRefresh = false;  // the list refreshes if the finger is lifted now
  double position_ = 0;
  Timer refreshTimeOut_, loadingTimeOut_, doneEnd_;
  std::optional<qint64> lastLoading_;  // start of the last loading, by Clock::ticks(); nullopt if there was none
};

}  // namespace velmora
