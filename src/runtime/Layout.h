#pragma once

#include <QtCore/QSizeF>

namespace velmora {

class Element;

// How a container places its children. After a change of a field, ask the container for a measure and a layout pass.
class Layout {
 public:
  virtual ~Layout() = default;
  // The size that the children would like.
  virtual QSizeF measure(const Element& container) const = 0;
  virtual void arrange(Element& container, double width, double height) const = 0;
};

// By left, right, top, bottom, centre offsets and percent sizes; a child without them stays where it was put.
class ConstraintLayout : public Layout {
 public:
  QSizeF measure(const Element& container) const override;
  void arrange(Element& container, double width, double height) const override;
};

// One after the other, from top to bottom or from left to right. Children with a percent size along the row share what
// the others leave; one with a percent size across it takes that part of the inner breadth.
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

// In rows of tiles that are as large as the largest child, from left to right and then down.
class TileLayout : public Layout {
 public:
  double horizontalGap = 6, verticalGap = 6;
  int columnCount = 1;
  bool justify = false;  // columns share the whole width

  QSizeF measure(const Element& container) const override;
  void arrange(Element& container, double width, double height) const override;
};

}  // namespace velmora
