#pragma once

#include "runtime/Element.h"
#include "runtime/ItemList.h"
#include "runtime/ScrollMotion.h"

namespace velmora {

// What a row of a list offers beside being an element. A row is reused: it gets one record after another.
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

// A scrolling list of records. It makes rows only for what is seen, whatever their heights, and follows the changes of
// its records. A row's height is what it measures at the list's width.
class ListBase : public Element {
 public:
  static constexpr char SCROLL[] = "scroll";
  // The selection changed by a tap (IndexChangeEvent).
  static constexpr char SELECT[] = "change";
  // A row was tapped, selected before or not (IndexChangeEvent; newIndex is the row).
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
  // By its id, a record that was read anew keeps its row. One with an empty id is like no other.
  std::function<QString(const Item&)> idOf;

  int selectedIndex() const { return selected_; }
  void setSelectedIndex(int index);
  std::shared_ptr<Item> selectedItem() const;

  // Negative while it is pulled past its top.
  double scrollPosition() const { return scroll_.position(); }
  double maxScrollPosition() const { return scroll_.maximum(); }
  double contentHeight() const;
  void scrollTo(double position);
  void scrollToEnd();
  // The row comes to the top, or as near to it as the end of the list allows; so much of it is scrolled away.
  void scrollToIndex(int index, double away = 0) { bringIntoSight(index, away); }
  void ensureIndexIsVisible(int index) { bringIntoSight(index, {}); }
  // Stands at its end, or is on its way there.
  bool atEnd() const { return toEnd_ || scroll_.position() >= scroll_.maximum() - 1; }

  // The row that shows a record now, or null.
  std::shared_ptr<Element> rowAt(int index) const;
  int numRows() const { return int(rows_.size()); }
  // The topmost row that is seen, and how much of it is not.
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
    bool stale = true;    // the record must be given to it (again)
    double top = NONE;    // where it stands since the last layout
    qint64 tapsFrom = 0;  // ticks: it has just come there by itself, and the finger was on its way to something else
    double before = NONE;  // where it stood until then, and a tap still means it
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

  // Heights are known once a row was made. Until then a row counts as high as the first ones were on average: always
  // the same, so that a row has its place in the content however the list came there.
  std::vector<float> heights_;
  double knownHeight_ = 0;
  int known_ = 0;
  double estimate_ = 80;
  bool estimated_ = false;
  double rowWidth_ = 0;
  int first_ = 0;                     // the topmost row that is seen
  double firstTop_ = 0;               // and where it begins
  bool toEnd_ = false;                // stays at the end until a finger moves it away
  bool jumped_ = false;               // since the last layout
  int wanted_ = -1;                   // the row that the next layout must show
  std::optional<double> wantedAway_;  // it must stand at the top, but for this much
  bool changedByItself_ = false;      // since the last layout
  bool hadRows_ = false;

  std::vector<Row> rows_, spare_;
  std::shared_ptr<Element> content_, newcomers_, bar_;
  Tween barFade_;
};

}  // namespace velmora
