#pragma once

#include <QtGui/QPainter>
#include <QtGui/QPainterPath>
#include <functional>
#include <vector>

namespace velmora {

// The shapes that an element draws below its children. Even an invisible shape receives touches: fill an area with
// alpha 0 to make it tappable.
class Graphics {
 public:
  explicit Graphics(std::function<void()> changed) : changed_(std::move(changed)) {}

  void clear();
  // Colours are 0xRRGGBB.
  void beginFill(QRgb color, double alpha = 1);
  void endFill() { brush_ = Qt::NoBrush; }
  void lineStyle(double thickness, QRgb color = 0, double alpha = 1);
  void noLine() { pen_ = Qt::NoPen; }

  void drawRect(double x, double y, double width, double height);
  // `corner` is the diameter of the round corners. drawRoundRectComplex() takes their radii.
  void drawRoundRect(double x, double y, double width, double height, double corner);
  void drawRoundRectComplex(double x, double y, double width, double height, double topLeft, double topRight,
                            double bottomLeft, double bottomRight);
  // drawGround() and drawRoundGround() remove all other shapes, and fill the area with one colour.
  void drawGround(double width, double height, QRgb color, double alpha = 1);
  void drawRoundGround(double width, double height, double corner, QRgb color, double alpha = 1);
  void drawCircle(double x, double y, double radius);
  void drawEllipse(double x, double y, double width, double height);
  void drawPath(const QPainterPath& path);
  void moveTo(double x, double y) { at_ = {x, y}; }
  void lineTo(double x, double y);

  bool empty() const { return shapes_.empty(); }
  bool contains(const QPointF& point) const;
  QRectF bounds() const;  // with the thickness of the lines
  // Returns the largest rectangle that is filled with an opaque colour; empty if there is none.
  QRectF opaquePart() const;
  // Whether the shapes differ from those at the last call. Layout passes often clear them and draw the same ones again.
  bool takeChange();
  void paint(QPainter& painter) const;

 private:
  struct Shape {
    QRectF rect;  // if `path` is empty, the shape is this rectangle; else the box around the path
    QPainterPath path;
    QBrush brush;
    QPen pen;
    bool isBox = false;  // the path is a box with round corners, whose straight sides look best on whole pixels

    bool operator==(const Shape&) const = default;
  };
  void addBox(const QPainterPath& path);
  void add(Shape shape);

  std::function<void()> changed_;
  std::vector<Shape> shapes_, taken_;
  QBrush brush_ = Qt::NoBrush;
  QPen pen_ = Qt::NoPen;
  QPointF at_;
};

}  // namespace velmora
