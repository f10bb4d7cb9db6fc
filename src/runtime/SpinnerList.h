#pragma once

#include "runtime/Container.h"
#include "runtime/ListBase.h"
#include "text/TextBlock.h"

namespace velmora {

// A wheel of choices, of which the middle one is selected. Put it into a SpinnerListContainer, which draws the band
// behind the middle.
class SpinnerList : public Element {
 public:
  // Sent when the user has chosen another row (IndexChangeEvent): when the finger lets go, while the wheel still turns.
  static constexpr char CHANGE[] = "change";

  SpinnerList();

  void setItems(const std::shared_ptr<ItemList>& items);
  const std::shared_ptr<ItemList>& items() const { return items_; }
  void setTextOf(std::function<QString(const Item&)> textOf);
  // The size of the font also determines the height of the rows.
  void setTextStyle(const TextStyle& style);
  double rowHeight() const { return std::round(style_.sizePx * 2.2); }
  // Makes the wheel endless: the first row follows the last one. Has no effect if the wheel can show all rows at once.
  void setWrapElements(bool wrap);

  // -1 if there are no rows.
  int selectedIndex() const { return selected_; }
  // An index out of range is ignored.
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
  int target_ = -1;  // the row at which the wheel will stop
  bool wrap_ = false;
};

// Wheels side by side, with a band that marks the selected rows.
class SpinnerListContainer : public Container {
 public:
  SpinnerListContainer();

 protected:
  void updateDisplayList(double width, double height) override;
  virtual void drawFrame(double width, double height);
  // Returns where to draw the band that marks the selected rows. `band` is its height.
  virtual QRectF bandArea(double width, double height, double band) const;
};

}  // namespace velmora
