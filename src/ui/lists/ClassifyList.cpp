/*
 * Shows records under letter headings, beside a bar of letters that jumps to them.
 * ClassifyListRenderer draws a record as a heading or as a text row, depending on its
 * classifyFlag. AlphabetIndexBar turns touches into LETTER_CHANGE events, and ClassifyIndexList
 * answers them by scrolling to the first record whose text is that letter. The texts of the
 * headings must therefore match the labels of the bar.
 */
#include "ui/lists/ClassifyList.h"

namespace velmora {
namespace {

constexpr Style HEADING{.color = 0x665A52, .size = 24};
constexpr Style SECTION_TEXT{.color = 0x665A52, .size = 30, .fontName = fonts::MEDIUM};
constexpr Style LETTER{.color = 0x11B2E9, .size = 26, .bold = true, .textfieldautosize = "center"};
constexpr double HEADING_HEIGHT = 40, ROW_HEIGHT = 80, HEADING_LEFT = 20, TEXT_LEFT = 55, BAR_WIDTH = 45;
constexpr double OVERLAP = 2;  // least overlap of neighbouring labels in the index bar, in pixels

}  // namespace

ClassifyListRenderer::ClassifyListRenderer() {
  // OUT ends the press as UP does, or a row would stay dark after the finger has slid off it.
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, listener(this, &ClassifyListRenderer::onTouch));
}

void ClassifyListRenderer::setData(const std::shared_ptr<Item>& data) {
  data_ = std::static_pointer_cast<ClassifyListDataItem>(data);
  // The new record may be a heading where the last one was not. That changes which label is
  // visible, and also the height of the row, so both passes are needed.
  invalidateProperties();
  invalidateLayout();
}

void ClassifyListRenderer::setMouseState(int state) {
  if (std::exchange(mouseState_, state) != state) invalidateDisplayList();
}

void ClassifyListRenderer::createChildren() {
  Component::createChildren();
  heading_ = add<Label>(HEADING);
  text_ = add<Label>(SECTION_TEXT);
  heading_->mouseEnabled = false;
}

void ClassifyListRenderer::commitProperties() {
  Component::commitProperties();
  // Without a record, both labels are hidden.
  heading_->setVisible(isHeading());
  text_->setVisible(data_ && !isHeading());
  if (data_) (isHeading() ? heading_ : text_)->setText(data_->text);
}

void ClassifyListRenderer::measure() {
  setMeasuredSize(width(), isHeading() ? HEADING_HEIGHT : ROW_HEIGHT);
}

void ClassifyListRenderer::layoutContents(double width, double height) {
  Component::layoutContents(width, height);
  Label& shown = isHeading() ? *heading_ : *text_;
  const double left = isHeading() ? HEADING_LEFT : TEXT_LEFT, high = getElementPreferredHeight(shown);
  // The label gets at most the room to the right of its left edge: 300 - 55 = 245 for a text in a
  // row 300 wide. The lower bound of 0 covers a row narrower than that edge.
  setElementSize(shown, std::min(getElementPreferredWidth(shown), std::max(0.0, width - left)), high);
  setElementPosition(shown, left, std::round((height - high) / 2));
}

void ClassifyListRenderer::drawBackground(double width, double height) {
  Component::drawBackground(width, height);
  // Removes the drawing of earlier passes, or the fills would pile up. What the base class has
  // just drawn goes too.
  graphics().clear();
  const auto fill = [this](QRgb color, double x, double y, double w, double h) {
    graphics().beginFill(color);
    graphics().drawRect(x, y, w, h);
  };
  fill(isHeading() ? 0xF4F1EA : mouseState_ ? 0xE0DBD7 : 0xFFFFFF, 0, 0, width, height);
  if (isHeading()) {
    fill(0xCDC6C0, 0, 0, width, 1);
    fill(0xCDC6C0, 0, height - 1, width, 1);
  } else if (!followsHeading()) {
    fill(0xCECECE, TEXT_LEFT, 0, width - TEXT_LEFT, 1);
  }
}

// Whether the row is right below a heading. It then draws no line at its top, since the heading has one at its bottom.
bool ClassifyListRenderer::followsHeading() const {
  // The list is two levels above the row. A row that is not inside a list counts as not following
  // a heading, and so does the first row, which has no record before it.
  const auto* list = parent() ? dynamic_cast<const ListBase*>(parent()->parent()) : nullptr;
  if (!list || !list->items() || itemIndex_ < 1 || itemIndex_ > list->items()->count()) return false;
  return std::static_pointer_cast<ClassifyListDataItem>(list->items()->item(itemIndex_ - 1))->classifyFlag;
}

AlphabetIndexBar::AlphabetIndexBar() {
  setBackgroundColor(0xFFFFFF);
  // Touches are to arrive at the bar itself, where onTouch() works out the letter from the
  // position.
  mouseChildren = false;
  for (const char* type : {TouchEvent::DOWN, TouchEvent::MOVE, TouchEvent::UP})
    addEventListener(type, listener(this, &AlphabetIndexBar::onTouch));
}

void AlphabetIndexBar::createChildren() {
  VGroup::createChildren();
  for (char letter = 'A'; letter <= 'Z'; ++letter) add<Label>(LETTER, QChar(letter))->setWidth(BAR_WIDTH);
  add<Label>(LETTER, ChineseSort::OTHER)->setWidth(BAR_WIDTH);
}

// Moves the letters closer together if the bar is not tall enough for them.
void AlphabetIndexBar::updateDisplayList(double width, double height) {
  const double letters = numChildren() * childAt(0)->preferredHeight();
  // Must be set before the base class lays out the labels. With 27 labels of height 30 in a bar
  // 680 high, the 26 gaps become (680 - 810) / 26 = -5 each. In a tall bar, the least overlap
  // applies.
  static_cast<BoxLayout&>(layout()).gap = std::min(-fromPixels(OVERLAP), (height - letters) / (numChildren() - 1));
  VGroup::updateDisplayList(width, height);
}

void AlphabetIndexBar::onTouch(TouchEvent& event) {
  const double y = fromStage(event.at()).y();
  // Neighbouring labels overlap, so a point can lie in two of them. The nearest centre gives one
  // clear answer.
  const auto distanceTo = [&](int i) { return std::abs(childAt(i)->y() + childAt(i)->height() / 2 - y); };
  int nearest = 0;
  for (int i = 1; i < numChildren(); ++i)
    if (distanceTo(i) < distanceTo(nearest)) nearest = i;
  const auto& label = static_cast<Label&>(*childAt(nearest));
  // Ignores touches above the first letter or below the last one, where even the nearest label is
  // out of reach.
  if (distanceTo(nearest) > label.height() / 2) return;
  // A new touch reports its letter even if that was the last one reported: the list may have been scrolled since.
  if (label.text() == alaphabet_ && event.type() != QLatin1String(TouchEvent::DOWN)) return;
  // Stored before the event is sent, since the listener reads the letter from alaphabet().
  alaphabet_ = label.text();
  dispatchEvent(EventObject(LETTER_CHANGE));
}

ClassifyIndexList::ClassifyIndexList(const std::shared_ptr<ClassifyList>& list) : list(list) {
  // Done here and not in createChildren(), so that it cannot replace a renderer set through
  // setItemRenderer() before the children are created.
  list->setRenderer<ClassifyListRenderer>();
}

void ClassifyIndexList::createChildren() {
  HGroup::createChildren();
  setGap(0);
  list->fillParent();
  addElement(list);
  bar_ = add<AlphabetIndexBar>();
  bar_->setPercentHeight(100);
  bar_->addEventListener(AlphabetIndexBar::LETTER_CHANGE, listener(this, &ClassifyIndexList::onLetter));
}

void ClassifyIndexList::onLetter(EventObject&) {
  const auto& items = list->items();
  // Headings are records of the list, so a search by text finds them. The first match wins: "#"
  // leads to the section at the top if there is one, or else to the one at the end. For a letter
  // without a match, the list stays where it is.
  for (int i = 0; items && i < items->count(); ++i) {
    if (std::static_pointer_cast<ClassifyListDataItem>(items->item(i))->text == bar_->alaphabet())
      return list->scrollToIndex(i);
  }
}

}  // namespace velmora
