#include "runtime/ListBase.h"

#include "runtime/Frames.h"
#include "runtime/Guard.h"
#include "runtime/Stage.h"
#include "runtime/UserInput.h"

namespace velmora {
namespace {

constexpr double BAR_WIDTH = 5;

// An invisible element that takes the touches at the points for which `covers` returns true.
class Veil : public Element {
 public:
  explicit Veil(std::function<bool(const QPointF&)> covers) : covers_(std::move(covers)) {}
  bool paintsAt(const QPointF& at) const override { return covers_(at); }

 private:
  const std::function<bool(const QPointF&)> covers_;
};

// Calls the function at the start of each minute: rows may show texts that depend on the time ("16:45", "剩余9分钟").
class Minutes : public Element {
 public:
  explicit Minutes(std::function<void()> passed) : passed_(std::move(passed)) { wait(); }

 private:
  void wait() {
    constexpr qint64 MINUTE_MS = 60'000;
    timer_.start(MINUTE_MS - Clock::instance().now() % MINUTE_MS, [this] {
      passed_();
      wait();
    });
  }

  const std::function<void()> passed_;
  Timer timer_;
};

}  // namespace

ListBase::ListBase() {
  setClipped(true);
  scroll_.onMove = [this] {
    toEnd_ = false;
    invalidateDisplayList();
    showBar();
    dispatchEvent(EventObject(SCROLL));
  };
}

void ListBase::createChildren() {
  content_ = add<Element>();
  newcomers_ = add<Veil>([this](const QPointF& at) {
    const auto isThere = [&, touched = Clock::instance().ticks() - ageOfTouch()](const Row& row) {
      return touched < row.tapsFrom && (row.isAt(at.y(), row.top) || row.isAt(at.y(), row.before));
    };
    return isPressed(*newcomers_) || std::ranges::any_of(rows_, isThere);
  });
  addEventListener(TouchEvent::CLICK, listener(this, &ListBase::onLateTap));
  bar_ = add<Element>();
  bar_->mouseEnabled = false;
  bar_->setAlpha(0);
  scroll_.attach(this);
  add<Minutes>([this] {
    for (Row& row : rows_) row.stale = true;
    invalidateDisplayList();
  })->setVisible(false);
}

void ListBase::setItems(const std::shared_ptr<ItemList>& items) {
  if (items == items_) return;
  items_ = items;
  changes_ = items ? items->onChange([this](const ListChange& change) { onChange(change); }) : Subscription();
  onChange({ListChange::RESET, 0, items ? items->count() : 0});
}

void ListBase::setRendererFactory(std::function<std::shared_ptr<Element>()> make) {
  make_ = std::move(make);
  if (content_)
    for (const Row& row : rows_) content_->removeChild(row.element.get());
  if (content_)
    for (const Row& row : spare_) content_->removeChild(row.element.get());
  rows_.clear();
  spare_.clear();
  forgetHeights();
  invalidateDisplayList();
}

void ListBase::onChange(const ListChange& change) {
  // Rows that move without user input ignore taps for a moment, until the user has seen them (Row::tapsFrom). The same
  // applies to new rows after a RESET, even if a tap has caused it.
  changedByItself_ = changedByItself_ || !isHandlingUserInput() || change.kind == ListChange::RESET;
  // Handle the change as a RESET if the number of records does not fit: another listener has already changed the
  // records again.
  const int grown = change.kind == ListChange::INSERTED  ? change.count
                    : change.kind == ListChange::REMOVED ? -change.count
                                                         : 0;
  const bool fits = items_ && int(heights_.size()) + grown == items_->count();
  const auto at = heights_.begin() + (fits ? change.index : 0);
  switch (fits ? change.kind : ListChange::RESET) {
    case ListChange::INSERTED:
      heights_.insert(at, size_t(change.count), 0.f);
      // Keep the visible rows in place when records are inserted above them, unless the list is scrolled to its top.
      if (change.index <= first_ && scroll_.position() > 0) {
        first_ += change.count;
        const double added = heightOf(change.index) * change.count;
        firstTop_ += added;
        scroll_.shift(added);
        scroll_.setMaximum(contentHeight() - height());  // in case a finger scrolls before the next layout
      }
      if (selected_ >= change.index) selected_ += change.count;
      break;
    case ListChange::REMOVED: {
      double removed = 0;
      for (int i = change.index; i < change.index + change.count; ++i) {
        if (i < first_) removed += heightOf(i);
        noteHeight(i, 0);
      }
      heights_.erase(at, at + change.count);
      const int above = std::clamp(first_ - change.index, 0, change.count);
      first_ -= above;
      firstTop_ -= removed;
      if (scroll_.position() > 0) scroll_.shift(-std::min(removed, scroll_.position()));
      if (selected_ >= change.index + change.count)
        selected_ -= change.count;
      else if (selected_ >= change.index)
        selected_ = -1;
      break;
    }
    case ListChange::REPLACED:
    case ListChange::UPDATED:
      // Find the row by its record and not by its index: the index may have changed since the last layout.
      for (Row& row : rows_)
        for (int i = change.index; i < change.index + change.count; ++i)
          if (row.item == items_->item(i)) row.stale = true;
      break;
    case ListChange::RESET:
      for (Row& row : rows_) row.stale = true;
      forgetHeights();
      selected_ = -1;
      break;
  }
  invalidateLayout();
}

// Row heights

double ListBase::heightOf(int index) const {
  const float height = heights_[size_t(index)];
  return height > 0 ? height : estimate_;
}

void ListBase::noteHeight(int index, double height) {
  float& noted = heights_[size_t(index)];
  if (noted > 0) {
    knownHeight_ -= noted;
    --known_;
  }
  noted = float(height);
  if (noted > 0) {
    knownHeight_ += noted;
    ++known_;
  }
}

void ListBase::forgetHeights() {
  heights_.assign(items_ ? size_t(items_->count()) : 0, 0.f);
  knownHeight_ = known_ = first_ = 0;
  firstTop_ = 0;
  estimated_ = false;
}

void ListBase::estimateHeights() {
  if (estimated_ || !known_) return;
  estimated_ = true;
  const double former = std::exchange(estimate_, knownHeight_ / known_);
  // The new estimate changes the heights of the rows above the visible ones. Scroll by the difference, so that the
  // visible rows stay in place.
  const double moved = first_ * (estimate_ - former);
  firstTop_ += moved;
  scroll_.shift(moved);
}

double ListBase::contentHeight() const {
  return knownHeight_ + double(int(heights_.size()) - known_) * estimate_;
}

// Finds the topmost visible row. Starts at the former one: it is usually only a few rows away, however long the list
// is.
void ListBase::findFirst() {
  const int count = int(heights_.size());
  const double position = std::max(0.0, scroll_.position());
  first_ = std::clamp(first_, 0, count);
  // Go back to the row at the top edge. `first_` may be behind the last row, if all records from `first_` on were
  // removed.
  while (first_ > 0 && (first_ == count || firstTop_ > position)) firstTop_ -= heightOf(--first_);
  while (first_ + 1 < count && firstTop_ + heightOf(first_) <= position) firstTop_ += heightOf(first_++);
  if (first_ == 0) firstTop_ = 0;  // removes the rounding errors of the steps above
}

// Rows

bool ListBase::shows(const Row& row, const std::shared_ptr<Item>& item) const {
  return row.item == item || (idOf && !idOf(*item).isEmpty() && idOf(*item) == idOf(*row.item));
}

// Returns a row for the record: the one that already shows it, or else an unused or a new one. While a record is
// visible, its row gets no other record, since the user may just be tapping it.
ListBase::Row ListBase::takeRow(int index, std::vector<Row>& former) {
  const auto item = items_->item(index);
  const auto showing = std::find_if(former.begin(), former.end(), [&](const Row& row) { return shows(row, item); });
  Row row;
  if (showing != former.end()) {
    row = std::move(*showing);
    row.stale = row.stale || row.item != item;
    former.erase(showing);
  } else if (!spare_.empty()) {
    row = std::move(spare_.back());
    spare_.pop_back();
  } else {
    row.element = make_();
    row.renderer = dynamic_cast<ItemRenderer*>(row.element.get());
    if (!row.renderer) throw Error("the rows of a list must be item renderers");
    content_->addChild(row.element);
    // Listen on the row itself: then all of it can be tapped, even where it draws nothing.
    row.element->addEventListener(TouchEvent::CLICK, listener(this, &ListBase::onTap));
  }
  // If a row throws an exception because of its record, the other rows are still shown.
  guarded("row", [&] {
    if (row.stale) row.renderer->setData(item);
    if (row.stale || row.index != index) row.renderer->setItemIndex(index);
    row.renderer->setSelected(index == selected_);
  });
  row.element->setVisible(true);
  row.item = item;
  row.index = index;
  row.stale = false;
  return row;
}

void ListBase::setAside(Row row) {
  row.element->setVisible(false);
  spare_.push_back({std::move(row.element), row.renderer});
}

// Fills and places the visible rows. Returns false if they must be placed again: a new row at the top was not as high
// as estimated, and the list was scrolled by the difference.
bool ListBase::placeRows(int seenBefore) {
  const int count = int(heights_.size());
  std::vector<Row> former = std::exchange(rows_, {});
  // Set aside the rows whose records are no longer visible. takeRow() uses them again for records that become visible.
  const int near = std::min(count, first_ + int(former.size()) + 1);
  for (size_t i = former.size(); i-- > 0;) {
    bool seen = false;
    for (int index = first_; index < near && !seen; ++index) seen = shows(former[i], items_->item(index));
    if (seen) continue;
    setAside(std::move(former[i]));
    former.erase(former.begin() + std::ptrdiff_t(i));
  }
  double top = firstTop_ - roundToPixels(scroll_.position()), misjudged = 0;
  // Check the number of records each time: setData() of a row may change it.
  for (int index = first_; index < int(heights_.size()) && top < height(); ++index) {
    Row row = takeRow(index, former);
    Element& element = *row.element;
    if (element.width() != rowWidth_) element.setLayoutSize(rowWidth_, element.height());
    element.validateNow();
    element.setLayoutSize(rowWidth_, NONE);
    if (index >= int(heights_.size())) {
      setAside(std::move(row));
      break;
    }
    const double expected = heightOf(index);
    noteHeight(index, std::max(1.0, element.height()));
    if (index < seenBefore) misjudged += heightOf(index) - expected;
    element.move(0, top);
    top += heightOf(index);
    rows_.push_back(std::move(row));
  }
  for (Row& row : former) setAside(std::move(row));
  scroll_.shift(misjudged);
  estimateHeights();
  return std::abs(misjudged) < 0.01;
}

void ListBase::measure() {
  setMeasuredSize(0, std::ceil(contentHeight()));
}

void ListBase::updateDisplayList(double width, double height) {
  if (!make_ || width <= 0 || height <= 0) return;
  // Move no row while a finger is pressing one: the tap applies to the row that it began on.
  if (width == rowWidth_ && (isPressed(*content_) || isPressed(*newcomers_)))
    return Frames::next(bound([this] { invalidateDisplayList(); }));
  if (items_ && int(heights_.size()) != items_->count()) forgetHeights();  // the list has missed a change
  if (std::exchange(rowWidth_, width) != width) {
    const int first = first_;
    const double within = scroll_.position() - firstTop_;
    forgetHeights();
    first_ = first;
    firstTop_ = first * estimate_;
    scroll_.shift(firstTop_ + within - scroll_.position());
  }
  content_->setLayoutSize(width, height);
  newcomers_->setLayoutSize(width, height);
  hadRows_ |= !rows_.empty();
  const bool movesByItself = std::exchange(changedByItself_, false) && hadRows_;
  const bool toEnd = toEnd_;
  const int seenBefore = std::exchange(jumped_, false) || toEnd ? 0 : first_;
  const int wanted = std::exchange(wanted_, -1);
  constexpr int MOST_ROUNDS = 10;
  for (int round = 0; round < MOST_ROUNDS; ++round) {
    findFirst();
    const bool placed = placeRows(seenBefore);
    const double most = std::max(0.0, contentHeight() - height);
    scroll_.setMaximum(most);
    if (toEnd && scroll_.position() != most) {
      scroll_.setPosition(most);  // the heights of the last rows are known only now
    } else if (!moveToWanted(wanted) && placed) {
      break;
    }
  }
  toEnd_ = toEnd;
  for (Row& row : rows_) {
    const qint64 now = Clock::instance().ticks();
    const double before = std::exchange(row.top, row.element->y());
    const bool stays = std::abs(before - row.top) < Stage::SLOP;
    if (now >= row.tapsFrom)
      row.before = before;
    else if (!stays)
      row.before = NONE;  // the row has moved twice in a short time: the user may have seen it in either place
    if (movesByItself && !stays) row.tapsFrom = now + REACTION_MS;
  }
}

std::shared_ptr<Element> ListBase::rowAt(int index) const {
  for (const Row& row : rows_)
    if (row.index == index) return row.element;
  return nullptr;
}

// Scrolling

void ListBase::scrollTo(double position) {
  jumped_ = true;
  wanted_ = -1;
  scroll_.setPosition(std::clamp(position, 0.0, scroll_.maximum()));
}

void ListBase::scrollToEnd() {
  scroll_.setPosition(std::max(0.0, contentHeight() - height()));
  toEnd_ = true;
  invalidateDisplayList();
}

void ListBase::bringIntoSight(int index, std::optional<double> away) {
  jumped_ = true;
  wanted_ = index;
  wantedAway_ = away;
  moveToWanted(index);  // an approximation: the next layout measures the rows and corrects it
  invalidateDisplayList();
}

// Scrolls to the wanted row, as far as the row heights are known. Returns whether that has moved the list.
bool ListBase::moveToWanted(int index) {
  if (index < 0 || index >= int(heights_.size())) return false;
  const double before = scroll_.position();
  double top = firstTop_;
  for (int i = first_; i < index; ++i) top += heightOf(i);
  for (int i = first_; i > index; --i) top -= heightOf(i - 1);
  if (wantedAway_) {
    const double wanted = std::clamp(top + *wantedAway_, 0.0, std::max(0.0, contentHeight() - height()));
    if (std::abs(wanted - before) < 0.01) return false;
    scroll_.setPosition(wanted);
    return true;
  }
  if (top < scroll_.position()) scroll_.setPosition(top);
  if (top + heightOf(index) > scroll_.position() + height()) scroll_.setPosition(top + heightOf(index) - height());
  return scroll_.position() != before;
}

void ListBase::showBar() {
  const double all = contentHeight(), size = height();
  if (!bar_ || all <= size || size <= 0) return;
  const double length = std::max(30.0, size * size / all);
  const double at = std::clamp(scroll_.position() / (all - size), 0.0, 1.0) * (size - length);
  bar_->graphics().drawRoundGround(BAR_WIDTH, length, BAR_WIDTH, 0x40352D, 0.35);
  bar_->move(width() - BAR_WIDTH - 3, at);
  bar_->setAlpha(1);
  barFade_.run(1, 0, {0.3, Easing::linear, 0.6}, [this](double alpha) { bar_->setAlpha(alpha); });
}

// Selection

void ListBase::onTap(TouchEvent& event) {
  const auto row = std::find_if(rows_.begin(), rows_.end(),
                                [&](const Row& one) { return one.element.get() == event.currentTarget(); });
  if (row == rows_.end()) return;
  // Find the index by the record: since the last layout, or in another listener of this tap, rows may have moved.
  const auto place = [this, item = row->item, shown = row->index] {
    if (!items_) return -1;
    return shown < items_->count() && items_->item(shown) == item ? shown : items_->indexOf(item.get());
  };
  const int index = place(), former = selected_;
  if (index < 0) return;
  setSelectedIndex(index);
  if (former != index) dispatchEvent(IndexChangeEvent(SELECT, former, index));
  if (const int now = place(); now >= 0) dispatchEvent(IndexChangeEvent(ITEM_CLICK, former, now));
}

// Handles a tap where rows have just moved. Passes it to the row that the user saw in that place.
void ListBase::onLateTap(TouchEvent& event) {
  if (event.target() != newcomers_.get()) return;
  const QPointF at = fromStage(event.at());
  const auto meant = std::ranges::find_if(rows_, [&](const Row& row) { return row.isAt(at.y(), row.before); });
  if (meant == rows_.end()) return;
  const QPointF now = toStage({at.x(), at.y() + meant->top - meant->before});
  const std::shared_ptr<Element> veil = newcomers_;
  const QScopedValueRollback lifted(veil->mouseEnabled, false);
  Stage& hand = *stage();
  if (!meant->element->contains(hand.hit(now))) return;  // the tapped part of the row is hidden now
  event.stopPropagation();
  hand.touchDown(now);
  hand.touchUp(now);
}

void ListBase::setSelectedIndex(int index) {
  selected_ = index;
  for (const Row& row : rows_) row.renderer->setSelected(row.index == selected_);
}

std::shared_ptr<Item> ListBase::selectedItem() const {
  return items_ && selected_ >= 0 && selected_ < items_->count() ? items_->item(selected_) : nullptr;
}

}  // namespace velmora
