#pragma once

#include "model/PullDropListDataItem.h"
#include "runtime/Guard.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/component/List.h"

namespace velmora {

// A list that is pulled down to be refreshed and loads more at its end. It fetches nothing itself: it tells its owner
// what is wanted, and shows a prompt among the rows until the owner ends it or the time is out.
//
//   list->setItemRenderer<PostRow>();  // derived from PullDropListRenderer
//   list->setData(posts);              // a ListOf records derived from PullDropListDataItem
//   START_REFRESH: fetch the first page, then removeRefresh(), then fill posts
//   START_LOADING: fetch the next page, then removeLoading(), then addNewDataItem(page)
//
// Selections by a tap are sent on (ListBase::SELECT).
class PullDropList : public Group {
 public:
  static constexpr char START_REFRESH[] = "startRefresh";
  static constexpr char START_LOADING[] = "startLoading";
  // The owner did not end it within timeOutNum; the prompt goes right after.
  static constexpr char REFRESH_TIME_OUT[] = "refreshTimeOut";
  static constexpr char LOADING_TIME_OUT[] = "loadingTimeOut";

  PullDropList();
  ~PullDropList() override;

  // Prompts that stand in the former records leave them. To keep one over the change, put it into the new records
  // first.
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
    rows->insertAt(rows->count() - loading, items);  // above the prompt, if it still stands at the end
  }

  template <class Renderer, class... Args>
  void setItemRenderer(Args... args) {
    list->setRenderer<Renderer>(args...);
  }

  // Ends a refresh; for a second the list says that it went well.
  void removeRefresh(bool showDone = true);
  // As if it had been scrolled near its end; the second one also right after the last time.
  void beginLoading();
  void beginLoadingNow();
  void removeLoading();
  void destroy() override;

  const std::shared_ptr<List> list;             // for its selection, and to scroll to a row
  const std::shared_ptr<HGroup> refreshPrompt;  // above the first row while it is pulled down
  const std::shared_ptr<Label> label;           // in it

  qint64 timeOutNum = 10000;  // milliseconds
  bool refreshSwitch = true;
  bool loadingSwitch = true;
  bool isAutoLoad = true;  // load more one height of the list before the end, else a little later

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
  bool startRefresh = false;  // letting go now refreshes
  double position_ = 0;
  Timer refreshTimeOut_, loadingTimeOut_, doneEnd_;
  std::optional<qint64> lastLoading_;  // ticks
};

}  // namespace velmora
