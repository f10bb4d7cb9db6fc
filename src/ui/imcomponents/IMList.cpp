/*
 * Supplies the rows of text for the list. A change of the text function, font size or row height
 * installs a new renderer factory, and each Row copies these settings from the list when it is
 * made. The Row then shows the text of its item and repaints its face on touches.
 */
#include "ui/imcomponents/IMList.h"

#include "runtime/TextLabel.h"

namespace velmora {

class IMList::Row : public Element, public ItemRenderer {
 public:
  explicit Row(const IMList& list) : textOf_(list.textOf_), style_(list.style_), rowHeight_(list.rowHeight_) {
    addEventListener(TouchEvent::DOWN, listener(this, &Row::onTouch));
    addEventListener(TouchEvent::UP, listener(this, &Row::onTouch));
    addEventListener(TouchEvent::OUT, listener(this, &Row::onTouch));
  }
  void setData(const std::shared_ptr<Item>& data) override {
    text_->setText(textOf_(*data));
    // A row that is given another item must not keep the pressed look of the last one.
    press(false);
  }
  void setItemIndex(int index) override {
    first_ = index == 0;
    // Whether there is a line at the top depends on first_, so the face is painted again.
    press(pressed_);
  }

 protected:
  void createChildren() override {
    text_ = add<TextLabel>();
    text_->setStyle(style_);
    mouseChildren = false;
  }
  void measure() override { setMeasuredSize(0, rowHeight_); }
  void updateDisplayList(double width, double height) override {
    const double high = text_->preferredHeight();
    text_->setLayoutSize(width, high);
    text_->move(0, std::round((height - high) / 2));
    // The face is painted in the size of the row, so it has to follow each new layout.
    press(pressed_);
  }

 private:
  void onTouch(TouchEvent& event) { press(event.type() == QLatin1String(TouchEvent::DOWN)); }
  void press(bool pressed) {
    pressed_ = pressed;
    graphics().drawGround(width(), height(), pressed ? 0xE0DBD7 : 0xFFFFFF);
    // Each row but the first draws the line above itself, which puts one line between two
    // neighbours.
    if (first_) return;
    graphics().beginFill(0xE0DBD7);
    graphics().drawRect(0, 0, width(), 1);
  }

  std::function<QString(const Item&)> textOf_;
  TextStyle style_;
  double rowHeight_;
  bool first_ = false, pressed_ = false;
  std::shared_ptr<TextLabel> text_;
};

void IMList::setTextOf(std::function<QString(const Item&)> textOf) {
  textOf_ = std::move(textOf);
  makeRows();
}

void IMList::change(double& field, int value) {
  field = value;
  makeRows();
}

void IMList::makeRows() {
  // Until there is a text function, a new font size or height is only stored, and a renderer that
  // the caller has set stays in place.
  if (textOf_) setRendererFactory([this] { return std::make_shared<Row>(*this); });
}

}  // namespace velmora
