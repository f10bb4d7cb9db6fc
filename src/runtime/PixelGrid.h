#pragma once

#include <QtGui/QPainter>

namespace velmora {

// The pixels that lie under a painter. Design units seldom fall on them, and what is painted between two is blurred.
// A painter that is turned has no grid: everything stays where it is.
class PixelGrid {
 public:
  explicit PixelGrid(QPainter& painter) : painter_(painter), device_(painter.deviceTransform()) {}

  // With each edge on the nearest pixel, so that neighbours leave no seam. A hair line is one pixel thick wherever it
  // lies.
  QRectF fit(const QRectF& rect) const;
  // The same for a shape, by the box around it.
  QPainterPath fit(const QPainterPath& shape) const;
  // Draws an image that was made with so many pixels to a unit: pixel for pixel, unless the painter zooms or turns it.
  void draw(const QPointF& at, const QImage& image, double pixelsPerUnit) const;

 private:
  bool upright() const { return device_.type() <= QTransform::TxScale && device_.m11() > 0 && device_.m22() > 0; }

  QPainter& painter_;
  const QTransform device_;
};

}  // namespace velmora
