#pragma once

#include "runtime/Container.h"
#include "runtime/ListBase.h"
#include "text/TextBlock.h"

namespace velmora {

// A wheel of choices: what stands in its middle is selected. Put it into a SpinnerListContainer, which draws the band
// behind the middle.
class SpinnerList : public Element {
 public:
  // The user chose another row (IndexChangeEvent). It comes when the finger lets go, while the wheel still runs out.
  static constexpr char CHANGE[] = "change";

  SpinnerList();

  void setItems(const std::shared_ptr<ItemList>& items);
  const std::shared_ptr<ItemList>& items() const { return items_; }
  void setTextOf(std::function<QString(const Item&)> textOf);
  // Its size also gives the height of the rows.
  void setTextStyle(const TextStyle& style);
  double rowHeight() const { return std::round(style_.sizePx * 2.2); }
  // The first row follows the last one, if there are more than the wheel shows.
  void setWrapElements(bool wrap);

  // -1 without rows.
  int selectedIndex() const { return selected_; }
  // Out of range is ignored.
  void setSelectedIndex(int index);
  std::shared_ptr<Item> selectedItem() const { return selected_ < 0 ? nullptr : items_->item(selected_); }

 protected:
  void createChildren() override;
  void measure() override;
  void updateDisplayList(double width, double height) override;
  void paint(QPainter& painter) override;
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  int count() const { return items_ ? items_->count() : 0; }
  int turns() const;
  int nearestRow(double position) const;
  void onTap(TouchEvent& event);
  void onItems(const ListChange& change);
  double comeToRest(double position);
  void choose(int index);
  void showSelected();

  std::shared_ptr<ItemList> items_;
  Subscription changes_;
  std::function<QString(const Item&)> textOf_;
  TextStyle style_;
  ScrollMotion scroll_;
  int selected_ = -1;
  int target_ = -1;  // where the wheel will stop
  bool wrap_ = false;
};

// Wheels side by side, with the band that marks what is selected.
class SpinnerListContainer : public Container {
 public:
  SpinnerListContainer();

 protected:
  void updateDisplayList(double width, double height) override;
  virtual void drawFrame(double width, double height);
  // Given the band's height.
  virtual QRectF bandArea(double width, double height, double band) const;
};

}  // namespace velmora
