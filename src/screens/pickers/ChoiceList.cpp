/*
 * Shows choices in a list and reports taps on them. setChoices() refills the one collection that
 * the list was given in its constructor, then selects a row. ChoiceRow turns that selection into a
 * tick, and onRowTap() passes on the tapped object itself.
 */
#include "screens/pickers/ChoiceList.h"

#include "screens/Pressable.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {
namespace {

constexpr Style CHOICE_TEXT{.color = 0x40352D, .size = 34, .fontName = fonts::MEDIUM, .maxLines = 1};
constexpr double CHOICE_HEIGHT = 87, CHOICE_MARGIN = 30, SIGN_ROOM = 90;

// Tick and arrow share one place at the right, so at most one of them is visible.
class ChoiceRow : public Pressable<Group>, public ItemRenderer {
 public:
  ChoiceRow() {
    setHeight(CHOICE_HEIGHT);
    mouseChildren = false;
    text_->setLeft(CHOICE_MARGIN);
    text_->setRight(SIGN_ROOM);
    text_->setVerticalCenter(0);
    for (const auto& sign : {tick_, arrow_}) sign->setMiddleRight(CHOICE_MARGIN);
  }

  void setData(const std::shared_ptr<Item>& data) override {
    const auto choice = std::static_pointer_cast<Choice>(data);
    // Without data, the row is blank and has no arrow.
    text_->setText(choice ? choice->text : QString());
    arrow_->setVisible(choice && choice->isChildren);
    // The tick depends on the arrow, which may just have changed with the new data, so it is
    // worked out again.
    setSelected(selected_);
  }
  void setSelected(bool selected) override {
    selected_ = selected;
    tick_->setVisible(selected && !arrow_->visible());
  }

 protected:
  void drawBackground(double, double) override { drawGround(PLAIN, CHOICE_MARGIN); }

 private:
  const std::shared_ptr<Label> text_ = add<Label>(CHOICE_TEXT);
  const std::shared_ptr<BitmapImage> tick_ = add<BitmapImage>("resource3_0/zp/icon_right.png");
  const std::shared_ptr<BitmapImage> arrow_ = add<BitmapImage>("resource3_0/icon/rightArrow.png");
  bool selected_ = false;
};

}  // namespace

ChoiceList::ChoiceList() {
  setRenderer<ChoiceRow>();
  setItems(rows_);
  addEventListener(ITEM_CLICK, listener(this, &ChoiceList::onRowTap));
}

void ChoiceList::setChoices(const Choices& choices, const QString& chosenValue) {
  rows_->setItems(choices);
  // Both values are empty by default. Without the first test, a call without chosenValue would
  // tick the first choice that has no value.
  const auto chosen = rows_->find([&](const Choice& one) { return !one.value.isEmpty() && one.value == chosenValue; });
  setSelectedIndex(rows_->indexOf(chosen.get()));
  // Drops the position left by earlier choices. A chosen row further down is then brought into
  // view.
  scrollTo(0);
  if (chosen) ensureIndexIsVisible(selectedIndex());
}

void ChoiceList::onRowTap(IndexChangeEvent& event) {
  if (onChoice) onChoice(rows_->at(event.newIndex));
}

}  // namespace velmora
