#pragma once

#include <QtCore/QSizeF>

namespace velmora {

class Element;

// Places the children of a container. After changing a field, call the container's invalidateLayout().
class Layout {
 public:
  virtual ~Layout() = default;
  // Returns the size that the container needs if all children have their preferred sizes.
  virtual QSizeF measure(const Element& container) const = 0;
  virtual void arrange(Element& container, double width, double height) const = 0;
};

// Places children by left, right, top, bottom, centre offsets and percent sizes. A child without these stays in place.
class ConstraintLayout : public Layout {
 public:
  QSizeF measure(const Element& container) const override;
  void arrange(Element& container, double width, double height) const override;
};

// Places children in a column or in a row. In its direction, children with a percent size share the room that the
// others leave. In the other direction, 100 percent is the container's size without padding.
class BoxLayout : public Layout {
 public:
  enum Direction { VERTICAL, HORIZONTAL };
  enum Align { START, MIDDLE, END, JUSTIFY };

  explicit BoxLayout(Direction direction) : direction(direction) {}

  Direction direction;
  double gap = 6;
  double paddingTop = 0, paddingBottom = 0, paddingLeft = 0, paddingRight = 0;
  Align horizontalAlign = START, verticalAlign = START;

  QSizeF measure(const Element& container) const override;
  void arrange(Element& container, double width, double height) const override;
};

// Places children in rows, from left to right and then down. Each gets a tile as large as the largest child.
class TileLayout : public Layout {
 public:
  double horizontalGap = 6, verticalGap = 6;
  int columnCount = 1;
  bool justify = false;  // the columns share the container's whole width

  QSizeF measure(const Element& container) const override;
  void arrange(Element& container, double width, double height) const override;
};

}  // namespace velmora
