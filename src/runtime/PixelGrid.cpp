#include "runtime/PixelGrid.h"

#include <QtGui/QPainterPath>
#include <cmath>

namespace velmora {
namespace {

// Returns the nearest whole pixel. Two calculations of the same edge may differ in the last digit, but must give the
// same pixel.
double nearestPixel(double place) {
  return std::floor(place + 0.5 + 1e-6);
}

// Moves the start and the end of a range to whole pixels along one axis. The range and the result are in design units.
std::pair<double, double> fitStretch(double start, double length, double scale, double offset) {
  double from = nearestPixel(start * scale + offset), to = nearestPixel((start + length) * scale + offset);
  if (length > 0 && length * scale < 2) {
    // Make a thin line exactly one pixel thick, and keep it inside the element, where no neighbour covers it. At the
    // left or top edge (`start` <= 0) it grows to the right or down, elsewhere to the left or up.
    if (start <= 0)
      to = from + 1;
    else
      from = to - 1;
  }
  return {(from - offset) / scale, (to - offset) / scale};
}

// Makes the painter draw in pixels instead of design units. Resets the world transform first: otherwise rounding errors
// could shift a clipped image by a pixel.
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

// Sets the clip in pixels. Qt would turn a clip in design units into a path, which is slower to paint through and
// rounds differently.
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
