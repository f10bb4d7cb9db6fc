/*
 * Records shapes in a list and paints them later in the order in which they were drawn. Each shape
 * keeps a copy of the brush and pen that were set when it was added, so a later beginFill() or
 * lineStyle() affects only the shapes after it. Every change of the list is reported through
 * changed_, while takeChange() tells whether the result really differs. Plain rectangles have an
 * empty path, which the hit test, the opaque area and the painting all rely on.
 */
#include "runtime/Graphics.h"

#include "runtime/PixelGrid.h"

namespace velmora {
namespace {

QColor colorOf(QRgb color, double alpha) {
  QColor made = QColor::fromRgb(color | 0xff000000);
  // An alpha outside the range is limited: 1.5 becomes opaque, -1 invisible.
  made.setAlphaF(float(std::clamp(alpha, 0.0, 1.0)));
  return made;
}

}  // namespace

void Graphics::clear() {
  at_ = {};
  brush_ = Qt::NoBrush;
  pen_ = Qt::NoPen;
  // The brush, pen and position are reset in any case, but an empty list has no change to report.
  if (shapes_.empty()) return;
  shapes_.clear();
  changed_();
}

void Graphics::beginFill(QRgb color, double alpha) {
  brush_ = colorOf(color, alpha);
}

void Graphics::lineStyle(double thickness, QRgb color, double alpha) {
  pen_ = QPen(colorOf(color, alpha), thickness, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
}

void Graphics::drawRect(double x, double y, double width, double height) {
  add({QRectF(x, y, width, height), {}, brush_, pen_});
}

void Graphics::drawRoundRect(double x, double y, double width, double height, double corner) {
  QPainterPath path;
  // Qt expects radii here: a corner of 20 gives a radius of 10.
  path.addRoundedRect(x, y, width, height, corner / 2, corner / 2);
  addBox(path);
}

void Graphics::drawGround(double width, double height, QRgb color, double alpha) {
  // This must come before beginFill(), since it also resets the brush. It removes the line style
  // too, so the ground has no outline.
  clear();
  beginFill(color, alpha);
  drawRect(0, 0, width, height);
}

void Graphics::drawRoundGround(double width, double height, double corner, QRgb color, double alpha) {
  clear();
  beginFill(color, alpha);
  drawRoundRect(0, 0, width, height, corner);
}

void Graphics::drawRoundRectComplex(double x, double y, double width, double height, double topLeft, double topRight,
                                    double bottomLeft, double bottomRight) {
  // No radius may exceed half of the shorter side, or neighbouring corners would overlap. In a box
  // of 100 x 40, a radius of 30 becomes 20. For a negative size the limit is 0, as std::clamp
  // needs an upper bound that is not below the lower one.
  const double most = std::min(width, height) / 2;
  const auto corner = [most](double radius) { return std::clamp(radius, 0.0, std::max(most, 0.0)); };
  const double tl = corner(topLeft), tr = corner(topRight), bl = corner(bottomLeft), br = corner(bottomRight);
  QPainterPath path;
  // The path runs clockwise from the top left. Qt counts angles counterclockwise from the right,
  // so 90 is the top of a corner's circle, and a sweep of -90 turns clockwise.
  path.moveTo(x + tl, y);
  path.lineTo(x + width - tr, y);
  if (tr > 0) path.arcTo(x + width - 2 * tr, y, 2 * tr, 2 * tr, 90, -90);
  path.lineTo(x + width, y + height - br);
  if (br > 0) path.arcTo(x + width - 2 * br, y + height - 2 * br, 2 * br, 2 * br, 0, -90);
  path.lineTo(x + bl, y + height);
  if (bl > 0) path.arcTo(x, y + height - 2 * bl, 2 * bl, 2 * bl, -90, -90);
  path.lineTo(x, y + tl);
  if (tl > 0) path.arcTo(x, y, 2 * tl, 2 * tl, 180, -90);
  path.closeSubpath();
  addBox(path);
}

void Graphics::drawCircle(double x, double y, double radius) {
  drawEllipse(x - radius, y - radius, 2 * radius, 2 * radius);
}

void Graphics::drawEllipse(double x, double y, double width, double height) {
  QPainterPath path;
  path.addEllipse(x, y, width, height);
  drawPath(path);
}

void Graphics::drawPath(const QPainterPath& path) {
  add({path.boundingRect(), path, brush_, pen_});
}

void Graphics::lineTo(double x, double y) {
  QPainterPath path(at_);
  path.lineTo(x, y);
  at_ = {x, y};
  // Each segment is a shape of its own and is never filled, even after beginFill().
  add({path.boundingRect(), path, Qt::NoBrush, pen_});
}

void Graphics::addBox(const QPainterPath& path) {
  add({path.boundingRect(), path, brush_, pen_, true});
}

void Graphics::add(Shape shape) {
  shapes_.push_back(std::move(shape));
  changed_();
}

bool Graphics::contains(const QPointF& point) const {
  return std::any_of(shapes_.begin(), shapes_.end(), [&](const Shape& shape) {
    return shape.rect.contains(point) && (shape.path.isEmpty() || shape.path.contains(point));
  });
}

QRectF Graphics::bounds() const {
  QRectF all;
  for (const Shape& shape : shapes_) {
    // Half of a line lies outside the shape: a thickness of 4 adds 2 on each side. Qt draws a pen
    // of width 0 one pixel wide, so at least 0.5 is added.
    const double line = shape.pen.style() == Qt::NoPen ? 0 : std::max(shape.pen.widthF(), 1.0) / 2;
    // A rectangle with a negative size must be normalized first, or the adjustment would shrink
    // it.
    all |= shape.rect.normalized().adjusted(-line, -line, line, line);
  }
  return all;
}

QRectF Graphics::opaquePart() const {
  QRectF most;
  for (const Shape& shape : shapes_) {
    // Shapes with a path do not count, because they may leave parts of their box uncovered, such
    // as round corners.
    const bool solid = shape.path.isEmpty() && shape.pen.style() == Qt::NoPen && shape.brush.isOpaque();
    if (solid && shape.rect.width() * shape.rect.height() > most.width() * most.height()) most = shape.rect;
  }
  return most;
}

bool Graphics::takeChange() {
  if (shapes_ == taken_) return false;
  taken_ = shapes_;
  return true;
}

void Graphics::paint(QPainter& painter) const {
  const PixelGrid grid(painter);
  for (const Shape& shape : shapes_) {
    // A colour with alpha 0 paints nothing, so such a shape is skipped unless it has an outline.
    const bool filled = shape.brush.style() != Qt::NoBrush &&
                        (shape.brush.style() != Qt::SolidPattern || shape.brush.color().alpha() > 0);
    const bool outlined = shape.pen.style() != Qt::NoPen;
    if (!filled && !outlined) continue;
    painter.setRenderHint(QPainter::Antialiasing, !shape.path.isEmpty());
    if (shape.path.isEmpty() && !outlined) {
      painter.fillRect(grid.fit(shape.rect), shape.brush);
      continue;
    }
    painter.setPen(shape.pen);
    painter.setBrush(filled ? shape.brush : Qt::NoBrush);
    if (shape.path.isEmpty()) {
      painter.drawRect(grid.fit(shape.rect));
    } else {
      // Only boxes without an outline are moved to whole pixels. Circles, lines and free paths
      // keep their exact coordinates.
      painter.drawPath(shape.isBox && !outlined ? grid.fit(shape.path) : shape.path);
    }
  }
  painter.setRenderHint(QPainter::Antialiasing, false);
}

}  // namespace velmora
