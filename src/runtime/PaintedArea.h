#pragma once

#include <QtCore/QRect>

namespace velmora {

// Where an element was visible when Damage last looked, in pixels of the device, and how it has changed since.
struct PaintedArea {
  QRect own;      // the element itself, without its children
  QRect all;      // the element and its children
  QRect opaque;   // a part of `all` that is opaque
  QRect vacated;  // where removed children were visible

  bool stale = true;       // the element or something in it has changed
  bool moved = true;       // its position, size, alpha, visibility or clipping has changed
  bool repainted = false;  // what its paint() draws has changed
};

}  // namespace velmora
