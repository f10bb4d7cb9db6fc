#include "runtime/Damage.h"

#include <ranges>

#include "runtime/Element.h"
#include "runtime/PixelGrid.h"

namespace velmora {
namespace {

// Painting walks through the tree once for each rectangle. Beyond this number, one rectangle around all is cheaper.
constexpr int MOST_PARTS = 12;

// Returns the pixels of the area with a border of one pixel, since smoothing and rounding may change the pixels next to
// the area, too.
QRect pixelsAround(const QRectF& area, const QTransform& toPixels) {
  constexpr QRectF WITHIN_AN_INT(-1e8, -1e8, 2e8, 2e8);
  if (area.isNull()) return {};
  return (toPixels.mapRect(area).adjusted(-1, -1, 1, 1) & WITHIN_AN_INT).toAlignedRect();
}

QRect larger(const QRect& a, const QRect& b) {
  return qint64(a.width()) * a.height() >= qint64(b.width()) * b.height() ? a : b;
}

}  // namespace

bool Damage::survey(Element& root) {
  const double scale = root.pixelsPerUnit();
  const QRect screen(QPoint(), root.sizeInPixels());
  grown_ = screen != screen_ || scale != pixelsPerUnit_;
  if (grown_) region_ = screen;
  screen_ = screen;
  pixelsPerUnit_ = scale;
  visit(
      root,
      {.toPixels = QTransform::fromScale(scale, scale), .clip = screen, .clear = screen, .cover = {}, .moved = grown_});

  // Repaint all of a scaled or rotated element, even if only a part of it has changed: otherwise a seam would be
  // visible around that part.
  const auto resampledWithin = [](const Element& element, const QRect& box, const auto& below) -> QRect {
    if (!element.footprint_.all.intersects(box)) return {};
    if (element.scale_ != 1 || element.rotation_ != 0) return element.footprint_.all;
    QRect found;
    if (!element.cacheAsBitmap_)
      for (const auto& child : element.children_) found |= below(*child, box, below);
    return found;
  };
  for (QRect box; grown_ && box != region_.boundingRect();) {
    box = region_.boundingRect();
    if (const QRect found = resampledWithin(root, box, resampledWithin); !found.isEmpty()) region_ = box | found;
  }
  return grown_;
}

void Damage::visit(Element& element, Surroundings around) {
  PaintedArea& print = element.footprint_;
  if (!print.stale && !around.moved) return;
  // Repaint an element as a whole if it has moved, or if it is cached as a bitmap: inside a bitmap, it is unknown which
  // parts have changed.
  const bool whole = print.moved || element.cacheAsBitmap_;
  if (whole) add(print.all, around);

  Surroundings inside = around;
  inside.toPixels = element.transform() * around.toPixels;
  inside.translucent |= element.alpha_ < 1;
  inside.moved |= whole;
  if (!element.shows()) {
    print = {};
  } else if (element.cacheAsBitmap_) {
    print = {};
    print.all = pixelsAround(element.bounds().adjusted(0, 0, 1 / pixelsPerUnit_, 1 / pixelsPerUnit_), inside.toPixels);
    print.all &= around.clip;
  } else {
    visitContent(element, inside);
  }

  if (whole) add(print.all, around);
  print.stale = print.moved = print.repainted = false;
}

void Damage::visitContent(Element& element, Surroundings around) {
  PaintedArea& print = element.footprint_;
  Graphics* const graphics = element.graphics_.get();
  const PixelGrid grid(around.toPixels);
  if (element.clipped_) {
    around.clip &= pixelsAround(element.bounds(), around.toPixels);
    around.clear &= grid.pixelsOf(element.bounds());
  }

  const QRect former = print.own;
  const QRectF painted = element.paints_ ? element.paintArea() : QRectF();
  print.own = pixelsAround(graphics ? painted | graphics->bounds() : painted, around.toPixels) & around.clip;
  if ((graphics && graphics->takeChange()) || (print.repainted && element.paints_)) {
    add(former, around);
    add(print.own, around);
  }
  add(std::exchange(print.vacated, {}), around);

  print.all = print.own;
  print.opaque = graphics && !around.translucent ? grid.pixelsOf(graphics->opaquePart()) & around.clear : QRect();
  // Visit the topmost child first: `cover` must be known before the children below it are visited.
  for (const auto& child : element.children_ | std::views::reverse) {
    visit(*child, around);
    print.all |= child->footprint_.all;
    print.opaque = larger(print.opaque, child->footprint_.opaque);
    around.cover = larger(around.cover, child->footprint_.opaque);
  }
}

void Damage::add(const QRect& area, const Surroundings& around) {
  if (around.moved || area.isEmpty() || around.cover.contains(area)) return;
  grown_ = true;
  region_ += area;
  if (region_.rectCount() > MOST_PARTS) region_ = region_.boundingRect();
}

}  // namespace velmora
