#pragma once

#include <QtGui/QPainter>
#include <QtGui/QPainterPath>
#include <functional>
#include <vector>

namespace velmora {

// What an element draws on its own surface, below its children. Drawn shapes take touches, invisible ones too: a fill
// of alpha 0 makes an area that can be tapped.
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
  // The corners are circles of this width.
  void drawRoundRect(double x, double y, double width, double height, double corner);
  void drawRoundRectComplex(double x, double y, double width, double height, double topLeft, double topRight,
                            double bottomLeft, double bottomRight);
  // These begin anew, on a ground of one colour.
  void drawGround(double width, double height, QRgb color, double alpha = 1);
  void drawRoundGround(double width, double height, double corner, QRgb color, double alpha = 1);
  void drawCircle(double x, double y, double radius);
  void drawEllipse(double x, double y, double width, double height);
  void drawPath(const QPainterPath& path);
  void moveTo(double x, double y) { at_ = {x, y}; }
  void lineTo(double x, double y);

  bool empty() const { return shapes_.empty(); }
  bool contains(const QPointF& point) const;
  QRectF bounds() const;  // lines included
  // The largest rectangle that is filled so that nothing shows through.
  QRectF opaquePart() const;
  // Whether the shapes differ from those at the last call: layouts clear and draw the same again all the time.
  bool takeChange();
  void paint(QPainter& painter) const;

 private:
  struct Shape {
    QRectF rect;  // a plain rectangle where there is no path
    QPainterPath path;
    QBrush brush;
    QPen pen;
    bool isBox = false;  // a path with straight sides, which look best on whole pixels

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
