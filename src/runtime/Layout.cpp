/*
 * Computes the sizes and positions of a container's children. The container hands its measuring
 * and its placing to its current layout object, which it owns. Measuring works from preferred
 * sizes; placing first gives a child its size and then moves it, because positions depend on the
 * size that the child has by then. Children that are not included in the layout are skipped
 * throughout and take no room or gap.
 */
#include "runtime/Layout.h"

#include "runtime/Container.h"

namespace velmora {
namespace {

template <class Visit>
void eachChild(const Element& container, Visit visit) {
  for (int i = 0; i < container.numChildren(); ++i)
    if (const auto child = container.childAt(i); child->includeInLayout()) visit(*child);
}

// The constraints, size and position of a child of a ConstraintLayout along one axis.
struct Side {
  // For the position, middle goes before start, and start before end. Without any of them the
  // child stays at `at`.
  std::optional<double> start, end, middle;
  double percent, preferred, at;

  // Returns the room that the child needs at its preferred size. An offset from the centre counts
  // twice: a child of 100 with middle -20 needs 140, and (140 - 100) / 2 - 20 puts it exactly at
  // 0.
  double extent() const {
    if (middle) return preferred + 2 * std::abs(*middle);
    if (start || end) return start.value_or(0) + preferred + end.value_or(0);
    return at + preferred;
  }
  // Two edges stretch the child and override a percentage. Otherwise the percentage applies to
  // what one edge leaves: 50 percent of a room of 300 with start 10 gives 145. NONE means that the
  // constraints determine no size.
  double size(double room) const {
    if (start && end) return std::max(0.0, room - *start - *end);
    if (isSet(percent))
      return std::round(std::max(0.0, room - start.value_or(0) - end.value_or(0)) * std::min(percent, 100.0) / 100);
    return Element::NONE;
  }
  double place(double room, double size) const {
    if (middle) return std::round((room - size) / 2 + *middle);
    if (start) return *start;
    if (end) return room - size - *end;
    return at;
  }
};

Side across(const Element& child) {
  return {child.left(),         child.right(),          child.horizontalCenter(),
          child.percentWidth(), child.preferredWidth(), child.x()};
}

Side down(const Element& child) {
  return {child.top(),           child.bottom(),          child.verticalCenter(),
          child.percentHeight(), child.preferredHeight(), child.y()};
}

// The greatest width and height may come from different children: 40 x 10 and 20 x 30 give a tile
// of 40 x 30.
QSizeF tileOf(const Element& container) {
  QSizeF most(0, 0);
  eachChild(container, [&](const Element& child) {
    most = most.expandedTo({child.preferredWidth(), child.preferredHeight()});
  });
  return most;
}

}  // namespace

void Container::removeAllElements() {
  while (numChildren()) removeChild(childAt(numChildren() - 1).get());
}

void Container::setLayout(std::unique_ptr<Layout> layout) {
  // The layout must not be null, as measure() and updateDisplayList() use it unchecked.
  layout_ = std::move(layout);
  invalidateLayout();
}

void Container::measure() {
  const QSizeF size = layout_->measure(*this);
  setMeasuredSize(size.width(), size.height());
}

void Container::updateDisplayList(double width, double height) {
  layout_->arrange(*this, width, height);
}

QSizeF ConstraintLayout::measure(const Element& container) const {
  QSizeF most(0, 0);
  eachChild(container, [&](const Element& child) {
    most = most.expandedTo({across(child).extent(), down(child).extent()});
  });
  return {std::ceil(most.width()), std::ceil(most.height())};
}

void ConstraintLayout::arrange(Element& container, double width, double height) const {
  eachChild(container, [&](Element& child) {
    child.setLayoutSize(across(child).size(width), down(child).size(height));
    // Read the size only now: children tied to the end or the middle are placed by the size they
    // have just received.
    child.move(across(child).place(width, child.width()), down(child).place(height, child.height()));
  });
}

QSizeF BoxLayout::measure(const Element& container) const {
  double along = 0, most = 0;
  int count = 0;
  eachChild(container, [&](const Element& child) {
    // Children with a percent size also count with their preferred size here, since the room to
    // share is not known yet.
    const QSizeF size(child.preferredWidth(), child.preferredHeight());
    along += direction == VERTICAL ? size.height() : size.width();
    most = std::max(most, direction == VERTICAL ? size.width() : size.height());
    ++count;
  });
  if (count > 1) along += gap * (count - 1);
  const QSizeF inner = direction == VERTICAL ? QSizeF(most, along) : QSizeF(along, most);
  return {std::ceil(inner.width() + paddingLeft + paddingRight),
          std::ceil(inner.height() + paddingTop + paddingBottom)};
}

// Works in three passes: sum up the fixed sizes and the percentages, size the children, then place
// them. Placing comes last because the alignment needs the total of the final sizes.
void BoxLayout::arrange(Element& container, double width, double height) const {
  const bool vertical = direction == VERTICAL;
  const double innerWidth = std::max(0.0, width - paddingLeft - paddingRight);
  const double innerHeight = std::max(0.0, height - paddingTop - paddingBottom);
  const double room = vertical ? innerHeight : innerWidth;
  const double breadth = vertical ? innerWidth : innerHeight;
  const Align alongAlign = vertical ? verticalAlign : horizontalAlign;
  const Align acrossAlign = vertical ? horizontalAlign : verticalAlign;

  double fixed = 0, shares = 0;
  int count = 0;
  eachChild(container, [&](const Element& child) {
    const double percent = vertical ? child.percentHeight() : child.percentWidth();
    isSet(percent) ? shares += percent : fixed += vertical ? child.preferredHeight() : child.preferredWidth();
    ++count;
  });
  if (!count) return;
  // For example, a room of 200 with a fixed child of 50, two children of 50 percent and gaps of 6
  // leaves 138. A share is then 1.38, so each of the two gets 69.
  const double left = std::max(0.0, room - fixed - gap * (count - 1));
  // If the percentages add up to less than 100, some room may stay free.
  const double perShare = shares > 0 ? std::min(left / shares, room / 100) : 0;

  double used = gap * (count - 1), taken = 0;
  eachChild(container, [&](Element& child) {
    const double percentAlong = vertical ? child.percentHeight() : child.percentWidth();
    const double percentAcross = vertical ? child.percentWidth() : child.percentHeight();
    double along = Element::NONE, over = Element::NONE;
    if (isSet(percentAlong)) {
      // Round the running sum and not each size. The sizes then add up to the whole room, without losing a pixel.
      const double before = std::round(taken * perShare);
      // Three children of 100 percent in a room of 100 without gaps end at 33, 67 and 100, so they
      // get 33, 34 and 33.
      taken += percentAlong;
      along = std::round(taken * perShare) - before;
    }
    if (isSet(percentAcross))
      over = std::round(breadth * std::min(percentAcross, 100.0) / 100);
    else if (acrossAlign == JUSTIFY)
      over = breadth;
    vertical ? child.setLayoutSize(over, along) : child.setLayoutSize(along, over);
    // Uses the size after the call above, because a child without a percentage gets NONE in this
    // direction.
    used += vertical ? child.height() : child.width();
  });

  double at = vertical ? paddingTop : paddingLeft;
  // If the children need more than the room, the difference is negative and they start before the
  // padding. JUSTIFY has no effect in this direction and places them as START does.
  if (alongAlign == MIDDLE) at += std::round((room - used) / 2);
  if (alongAlign == END) at += room - used;
  eachChild(container, [&](Element& child) {
    const double size = vertical ? child.width() : child.height();
    double offset = vertical ? paddingLeft : paddingTop;
    if (acrossAlign == MIDDLE) offset += std::round((breadth - size) / 2);
    if (acrossAlign == END) offset += breadth - size;
    vertical ? child.move(offset, at) : child.move(at, offset);
    at += (vertical ? child.height() : child.width()) + gap;
  });
}

QSizeF TileLayout::measure(const Element& container) const {
  const QSizeF size = tileOf(container);
  int count = 0;
  eachChild(container, [&](const Element&) { ++count; });
  if (!count) return {0, 0};
  // Rounds up, so that a partly filled row counts: 7 children in 3 columns need 3 rows. The column
  // count must not be 0.
  const int rows = (count + columnCount - 1) / columnCount;
  return {columnCount * (size.width() + horizontalGap) - horizontalGap,
          rows * (size.height() + verticalGap) - verticalGap};
}

void TileLayout::arrange(Element& container, double width, double) const {
  QSizeF size = tileOf(container);
  // The gaps lie only between columns: a width of 320 with 3 columns and gaps of 10 gives tiles of
  // 100.
  if (justify) size.setWidth((width - horizontalGap * (columnCount - 1)) / columnCount);
  int index = 0;
  eachChild(container, [&](Element& child) {
    // A percentage only switches filling the tile on; its value is not used. Other children keep
    // their own size at the top left of the tile.
    child.setLayoutSize(isSet(child.percentWidth()) || justify ? std::round(size.width()) : Element::NONE,
                        isSet(child.percentHeight()) ? size.height() : Element::NONE);
    // Rounds the final position and not the tile size, so that fractions do not add up from tile
    // to tile. With 3 columns, index 4 is in column 1 of row 1, both counted from 0.
    child.move(std::round((index % columnCount) * (size.width() + horizontalGap)),
               std::round((index / columnCount) * (size.height() + verticalGap)));
    ++index;
  });
}

}  // namespace velmora
