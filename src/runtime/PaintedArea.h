#pragma once

#include <QtCore/QRect>

namespace velmora {

// Where an element showed when the stage last looked, in pixels of the device, and what has happened to it since.
struct PaintedArea {
  QRect own;      // what it draws itself
  QRect all;      // with its children
  QRect opaque;   // a part of that through which nothing shows
  QRect vacated;  // where children showed that have left

  bool stale = true;       // something has happened to it, or below it
  bool moved = true;       // to all of it: place, size, alpha, visibility or clipping
  bool repainted = false;  // to what its paint() draws
};

}  // namespace velmora
