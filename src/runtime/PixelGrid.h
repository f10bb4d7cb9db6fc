#pragma once

#include <QtGui/QPainter>

namespace velmora {

// The pixels that lie under a painter. Design units seldom fall on them, and what is painted between two is blurred.
// A painter that is turned has no grid: everything stays where it is.
class PixelGrid {
 public:
  explicit PixelGrid(const QTransform& toPixels) : device_(toPixels) {}
  explicit PixelGrid(const QPainter& painter) : device_(painter.deviceTransform()) {}

  // With each edge on the nearest pixel, so that neighbours leave no seam. A hair line is one pixel thick wherever it
  // lies.
  QRectF fit(const QRectF& rect) const;
  // The same for a shape, by the box around it.
  QPainterPath fit(const QPainterPath& shape) const;
  // Those that a fitted rectangle fills; none where there is no grid.
  QRect pixelsOf(const QRectF& rect) const;

  // Narrows what the painter may paint to the pixels of the rectangle.
  static void clip(QPainter& painter, const QRectF& rect);
  // Draws an image that was made with so many pixels to a unit: pixel for pixel, unless the painter zooms or turns it.
  static void draw(QPainter& painter, const QPointF& at, const QImage& image, double pixelsPerUnit);

 private:
  bool upright() const { return device_.type() <= QTransform::TxScale && device_.m11() > 0 && device_.m22() > 0; }

  const QTransform device_;
};

}  // namespace velmora
