#pragma once

#include <QtGui/QPainter>

namespace velmora {

// Moves shapes to whole pixels, since an edge between two pixels would be blurred. Changes nothing if the painter is
// rotated.
class PixelGrid {
 public:
  explicit PixelGrid(const QTransform& toPixels) : device_(toPixels) {}
  explicit PixelGrid(const QPainter& painter) : device_(painter.deviceTransform()) {}

  // Returns the rectangle with its edges rounded to whole pixels, so that neighbours leave no gap. A thin line becomes
  // exactly one pixel thick.
  QRectF fit(const QRectF& rect) const;
  // Returns the shape, moved and stretched so that the edges of its bounding box are on the nearest pixels.
  QPainterPath fit(const QPainterPath& shape) const;
  // Returns the pixels that the fitted rectangle fills; empty if the painter is rotated.
  QRect pixelsOf(const QRectF& rect) const;

  // Restricts the painter to the pixels of the rectangle.
  static void clip(QPainter& painter, const QRectF& rect);
  // Draws an image pixel by pixel, so that it stays sharp. `pixelsPerUnit` is the image's resolution. If the painter
  // has another resolution or is rotated, the image is scaled.
  static void draw(QPainter& painter, const QPointF& at, const QImage& image, double pixelsPerUnit);

 private:
  bool upright() const { return device_.type() <= QTransform::TxScale && device_.m11() > 0 && device_.m22() > 0; }

  const QTransform device_;
};

}  // namespace velmora
