/*
 * Paints the rows of a list as a wheel, whose scroll position is a row number times the row
 * height. A change of items, selection, style or wrapping goes through showSelected(), which jumps
 * to the selected row. The user's movements go the other way: a fling or a tap first sets target_,
 * and choose() then selects that row and sends CHANGE. The container draws the band over which its
 * wheels lie.
 */
#include "runtime/SpinnerList.h"

#include "runtime/Frames.h"

namespace velmora {
namespace {

constexpr int SHOWN_ROWS = 5;
constexpr int TURNS = 200;  // how often the rows of an endless wheel are repeated

}  // namespace

SpinnerList::SpinnerList() {
  setClipped(true);
  setTextStyle({.color = 0xff40352d, .sizePx = 34});
  scroll_.onMove = [this] { repaint(); };
  scroll_.restAt = [this](double position) { return comeToRest(position); };
  scroll_.onRest = [this] {
    // While target_ differs, the choice still waits for its frame, and showSelected() would
    // discard it. Otherwise this returns an endless wheel to its middle repetition, at the same
    // row.
    if (target_ == selected_) showSelected();
  };
}

void SpinnerList::createChildren() {
  scroll_.attach(this);
  addEventListener(TouchEvent::CLICK, listener(this, &SpinnerList::onTap));
}

void SpinnerList::setItems(const std::shared_ptr<ItemList>& items) {
  if (items == items_) return;
  items_ = items;
  changes_ = items ? items->onChange([this](const ListChange& change) { onItems(change); }) : Subscription();
  selected_ = count() ? 0 : -1;
  showSelected();
}

void SpinnerList::onItems(const ListChange& change) {
  if (change.kind == ListChange::RESET) selected_ = 0;
  if (change.kind == ListChange::INSERTED && change.index <= selected_) selected_ += change.count;
  // With row 5 selected, removing 4 rows from index 3 subtracts min(4, 5 - 3) = 2. This leaves 3,
  // the row that follows the gap.
  if (change.kind == ListChange::REMOVED && change.index < selected_)
    selected_ -= std::min(change.count, selected_ - change.index);
  // Both bounds are -1 for an empty list. When rows arrive in an empty list, -1 becomes 0.
  selected_ = std::clamp(selected_, count() ? 0 : -1, count() - 1);
  showSelected();
}

void SpinnerList::setTextOf(std::function<QString(const Item&)> textOf) {
  textOf_ = std::move(textOf);
  repaint();
}

void SpinnerList::setTextStyle(const TextStyle& style) {
  style_ = style;
  style_.align = TextStyle::CENTER;
  style_.maxLines = 1;
  invalidateSize();
  showSelected();
}

void SpinnerList::setWrapElements(bool wrap) {
  wrap_ = wrap;
  showSelected();
}

void SpinnerList::setSelectedIndex(int index) {
  if (index < 0 || index >= count()) return;
  selected_ = index;
  showSelected();
}

int SpinnerList::turns() const {
  return wrap_ && count() > SHOWN_ROWS ? TURNS : 1;
}

int SpinnerList::nearestRow(double position) const {
  return std::clamp(int(std::round(position / rowHeight())), 0, std::max(0, count() * turns() - 1));
}

// Shows the selected row at once, without an animation. An endless wheel repeats its rows many times: the repetition in
// the middle is shown, so that the user can turn the wheel far in both directions.
void SpinnerList::showSelected() {
  target_ = selected_;
  scroll_.setMaximum(std::max(0, count() * turns() - 1) * rowHeight());
  // With 10 rows, row 3 selected and 200 turns, this is row 3 + 100 * 10 = 1003. With one turn,
  // the integer division 1 / 2 gives 0, and nothing is added.
  scroll_.setPosition((std::max(0, selected_) + turns() / 2 * count()) * rowHeight());
  repaint();
}

// Returns the position of the nearest row, where the wheel will stop. This row is selected in the next frame, so that
// the user need not wait until the wheel has stopped.
double SpinnerList::comeToRest(double position) {
  if (!count()) return 0;
  const int row = nearestRow(position);
  target_ = row % count();
  // target_ is read when the frame comes: if showSelected() has run in between, it equals
  // selected_, and choose() does nothing.
  Frames::next(bound([this] { choose(target_); }));
  return row * rowHeight();
}

void SpinnerList::choose(int index) {
  if (index == selected_ || index < 0 || index >= count()) return;
  const int former = std::exchange(selected_, index);
  dispatchEvent(IndexChangeEvent(CHANGE, former, index));
}

void SpinnerList::onTap(TouchEvent& event) {
  if (!count()) return;
  const double way = fromStage(event.at()).y() - height() / 2;
  // With rows of 75, position 150 and a tap 80 below the middle, 230 / 75 rounds to row 3.
  const int row = nearestRow(scroll_.position() + way);
  target_ = row % count();
  scroll_.glideTo(row * rowHeight());
  choose(target_);
}

void SpinnerList::measure() {
  setMeasuredSize(std::round(style_.sizePx * 5), rowHeight() * SHOWN_ROWS);
}

void SpinnerList::updateDisplayList(double, double) {
  repaint();
}

void SpinnerList::paint(QPainter& painter) {
  if (!count() || !textOf_) return;
  const double row = rowHeight(), middle = height() / 2, opacity = painter.opacity();
  const double edge = std::round(style_.sizePx * 0.3);
  const int reach = int(middle / row) + 1, at = int(std::round(scroll_.position() / row));
  for (int i = at - reach; i <= at + reach; ++i) {
    if (i < 0 || i >= count() * turns()) continue;
    TextBlock text;
    text.setStyle(style_);
    text.setText(textOf_(*items_->item(i % count())));
    const double centre = middle + i * row - scroll_.position();
    // Rows fade with their distance from the middle, down to 0.2 of the opacity. At height 375 and
    // rows of 75, the next row has 75 / 225 = 0.33, and 1 - 0.8 * 0.43 = 0.65.
    const double away = std::min(1.0, std::abs(centre - middle) / (middle + row / 2));
    painter.setOpacity(opacity * (1 - 0.8 * std::min(1.0, away * 1.3)));
    const double high = text.preferredSize(width() - 2 * edge).height();
    text.paint(painter, QRectF(edge, std::round(centre - high / 2), width() - 2 * edge, high));
  }
  painter.setOpacity(opacity);
}

SpinnerListContainer::SpinnerListContainer() {
  auto row = std::make_unique<BoxLayout>(BoxLayout::HORIZONTAL);
  row->gap = 0;
  row->verticalAlign = BoxLayout::JUSTIFY;
  setLayout(std::move(row));
}

void SpinnerListContainer::updateDisplayList(double width, double height) {
  Container::updateDisplayList(width, height);
  graphics().clear();
  drawFrame(width, height);
  // The highest row height among the wheels counts. Without a wheel it stays 0, and no band is
  // drawn.
  double band = 0;
  for (int i = 0; i < numChildren(); ++i)
    if (const auto* wheel = dynamic_cast<SpinnerList*>(childAt(i).get())) band = std::max(band, wheel->rowHeight());
  if (band <= 0) return;
  const QRectF area = bandArea(width, height, band);
  graphics().noLine();
  graphics().beginFill(0xFFAF24, 0.12);
  graphics().drawRect(area.x(), area.y(), area.width(), area.height());
  graphics().beginFill(0xFFAF24);
  graphics().drawRect(area.x(), area.y(), area.width(), 1);
  graphics().drawRect(area.x(), area.bottom() - 1, area.width(), 1);
}

void SpinnerListContainer::drawFrame(double width, double height) {
  graphics().lineStyle(1, 0xCCC5C0);
  graphics().drawRect(0, 0, width, height);
}

QRectF SpinnerListContainer::bandArea(double width, double height, double band) const {
  // Rounds half units down: (376 - 75) / 2 = 150.5 becomes 150.
  return {0, std::floor((height - band) / 2), width, band};
}

}  // namespace velmora
