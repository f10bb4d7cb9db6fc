#pragma once

#include "runtime/Element.h"
#include "runtime/ItemList.h"
#include "runtime/ScrollMotion.h"

namespace velmora {

// The interface of the rows of a list. The class of a row also derives from Element. A row is reused: it gets one
// record after another.
class ItemRenderer {
 public:
  virtual ~ItemRenderer() = default;
  virtual void setData(const std::shared_ptr<Item>& data) = 0;
  virtual void setItemIndex(int /*index*/) {}
  virtual void setSelected(bool /*selected*/) {}
};

class IndexChangeEvent : public EventObject {
 public:
  IndexChangeEvent(const QString& type, int oldIndex, int newIndex)
      : EventObject(type), oldIndex(oldIndex), newIndex(newIndex) {}
  int oldIndex, newIndex;
};

// A scrolling list of records. It creates rows only for the visible records, and updates them when its ItemList
// changes. Each row is as high as it measures at the list's width.
class ListBase : public Element {
 public:
  static constexpr char SCROLL[] = "scroll";
  // Sent when a tap has changed the selection (IndexChangeEvent).
  static constexpr char SELECT[] = "change";
  // Sent when a row was tapped, also if it was selected already (IndexChangeEvent; newIndex is the row).
  static constexpr char ITEM_CLICK[] = "itemClick";

  ListBase();

  void setItems(const std::shared_ptr<ItemList>& items);
  const std::shared_ptr<ItemList>& items() const { return items_; }
  // Row derives from Element and ItemRenderer.
  template <class Row, class... Args>
  void setRenderer(Args... args) {
    setRendererFactory([args...] { return std::make_shared<Row>(args...); });
  }
  void setRendererFactory(std::function<std::shared_ptr<Element>()> make);
  // Optional. Returns the id of a record. If a record is fetched again and has the same id, it keeps its row. An empty
  // id equals no other.
  std::function<QString(const Item&)> idOf;

  int selectedIndex() const { return selected_; }
  void setSelectedIndex(int index);
  std::shared_ptr<Item> selectedItem() const;

  // Negative while the list is pulled or flung past its top.
  double scrollPosition() const { return scroll_.position(); }
  double maxScrollPosition() const { return scroll_.maximum(); }
  double contentHeight() const;
  void scrollTo(double position);
  void scrollToEnd();
  // Scrolls the row to the top, or as near as the list's end allows. The first `away` units of the row are hidden.
  void scrollToIndex(int index, double away = 0) { bringIntoSight(index, away); }
  void ensureIndexIsVisible(int index) { bringIntoSight(index, {}); }
  // Whether the list is scrolled to its end, or will be after the next layout.
  bool atEnd() const { return toEnd_ || scroll_.position() >= scroll_.maximum() - 1; }

  // Returns the row that shows the record at `index`; null if it is not visible. Call validateNow() first if the
  // records have changed: the rows are those of the last layout.
  std::shared_ptr<Element> rowAt(int index) const;
  int numRows() const { return int(rows_.size()); }
  // firstIndex() returns the topmost visible row, firstAway() how much of its top is hidden.
  int firstIndex() const { return first_; }
  double firstAway() const { return std::max(0.0, scroll_.position() - firstTop_); }

 protected:
  void createChildren() override;
  void measure() override;
  void updateDisplayList(double width, double height) override;

 private:
  struct Row {
    std::shared_ptr<Element> element;
    ItemRenderer* renderer = nullptr;
    std::shared_ptr<Item> item;
    int index = -1;
    // Whether the renderer must be given `item` (again).
    bool stale = true;
    // The row's position since the last layout.
    double top = NONE;
    // Touches before this time (in clock ticks) are not meant for this row: it has just moved here without user input.
    qint64 tapsFrom = 0;
    // The row's position before it moved; NONE if unknown. Until `tapsFrom`, a tap on this former position still
    // applies to the row, since the user may not have seen the move yet.
    double before = NONE;
    bool isAt(double y, double from) const { return from <= y && y < from + element->height(); }
  };

  void onChange(const ListChange& change);
  void onTap(TouchEvent& event);
  void onLateTap(TouchEvent& event);
  double heightOf(int index) const;
  void noteHeight(int index, double height);
  void forgetHeights();
  void findFirst();
  void bringIntoSight(int index, std::optional<double> away);
  bool moveToWanted(int index);
  bool placeRows(int seenBefore);
  void estimateHeights();
  bool shows(const Row& row, const std::shared_ptr<Item>& item) const;
  void setAside(Row row);
  Row takeRow(int index, std::vector<Row>& former);
  void showBar();

  std::shared_ptr<ItemList> items_;
  Subscription changes_;
  std::function<std::shared_ptr<Element>()> make_;
  ScrollMotion scroll_;
  int selected_ = -1;

  // The heights of the rows; 0 if a row has not been shown yet. Such a row counts with `estimate_`, the average height
  // of the first rows. Later rows do not change the estimate: otherwise a row's position would depend on how the user
  // has scrolled there.
  std::vector<float> heights_;
  double knownHeight_ = 0;
  int known_ = 0;
  double estimate_ = 80;
  bool estimated_ = false;
  double rowWidth_ = 0;
  int first_ = 0;                     // the topmost visible row
  double firstTop_ = 0;               // the position of `first_` in the content
  bool toEnd_ = false;                // the list stays at its end until it is scrolled
  bool jumped_ = false;               // the app has scrolled to a position or a row since the last layout
  int wanted_ = -1;                   // the row that the next layout must show; -1 if none
  std::optional<double> wantedAway_;  // if set, `wanted_` is scrolled to the top, with this much of it hidden
  // Whether, since the last layout, records have changed without user input, or all of them were replaced at once. Rows
  // that this moves ignore taps for a moment, see Row::tapsFrom.
  bool changedByItself_ = false;
  bool hadRows_ = false;

  std::vector<Row> rows_, spare_;
  std::shared_ptr<Element> content_, newcomers_, bar_;
  Tween barFade_;
};

}  // namespace velmora
