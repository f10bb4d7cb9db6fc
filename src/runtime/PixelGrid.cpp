#include "runtime/PixelGrid.h"

#include <QtGui/QPainterPath>
#include <cmath>

namespace velmora {
namespace {

// Two sums for the same edge may differ in their last digit; both must give the same pixel.
double nearestPixel(double place) {
  return std::floor(place + 0.5 + 1e-6);
}

// Where a stretch of units begins and ends along one axis of the grid, in units again.
std::pair<double, double> fitStretch(double start, double length, double scale, double offset) {
  double from = nearestPixel(start * scale + offset), to = nearestPixel((start + length) * scale + offset);
  if (length > 0 && length * scale < 2) {
    // A line along the edge of its element stays inside, where no neighbour covers it.
    if (start <= 0)
      to = from + 1;
    else
      from = to - 1;
  }
  return {(from - offset) / scale, (to - offset) / scale};
}

// Makes pixels the painter's units. Not by the way back from its present ones: the rest of a sum that cancels out moves
// an image by a pixel where the clip cuts it.
void useUnitsOfPixels(QPainter& painter) {
  painter.setWorldTransform({});
  painter.setWorldTransform(painter.deviceTransform().inverted());
}

}  // namespace

QRectF PixelGrid::fit(const QRectF& rect) const {
  if (!upright()) return rect;
  const auto [left, right] = fitStretch(rect.x(), rect.width(), device_.m11(), device_.dx());
  const auto [top, bottom] = fitStretch(rect.y(), rect.height(), device_.m22(), device_.dy());
  return {QPointF(left, top), QPointF(right, bottom)};
}

QPainterPath PixelGrid::fit(const QPainterPath& shape) const {
  const QRectF box = shape.boundingRect(), fitted = fit(box);
  if (box.isEmpty() || fitted == box) return shape;
  return QTransform::fromTranslate(fitted.x(), fitted.y())
      .scale(fitted.width() / box.width(), fitted.height() / box.height())
      .translate(-box.x(), -box.y())
      .map(shape);
}

QRect PixelGrid::pixelsOf(const QRectF& rect) const {
  return upright() && !rect.isEmpty() ? device_.mapRect(fit(rect)).toRect() : QRect();
}

// Given in units it would become an outline, through which painting is slower and rounds differently.
void PixelGrid::clip(QPainter& painter, const QRectF& rect) {
  const PixelGrid grid(painter);
  if (!grid.upright()) return painter.setClipRect(rect, Qt::IntersectClip);
  const QTransform world = painter.worldTransform();
  useUnitsOfPixels(painter);
  painter.setClipRect(grid.pixelsOf(rect), Qt::IntersectClip);
  painter.setWorldTransform(world);
}

void PixelGrid::draw(QPainter& painter, const QPointF& at, const QImage& image, double pixelsPerUnit) {
  const QTransform device = painter.deviceTransform(), world = painter.worldTransform();
  if (!PixelGrid(device).upright() || !qFuzzyCompare(device.m11(), pixelsPerUnit))
    return painter.drawImage(QRectF(at, QSizeF(image.size()) / pixelsPerUnit), image);
  const QPointF pixel = device.map(at);
  useUnitsOfPixels(painter);
  painter.drawImage(QPointF(nearestPixel(pixel.x()), nearestPixel(pixel.y())), image);
  painter.setWorldTransform(world);
}

}  // namespace velmora
