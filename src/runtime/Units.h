#pragma once

#include <cmath>

#include "runtime/Device.h"

namespace velmora {

// Every size and place in the display tree, given or measured, is in design units: pixels of a 320 DPI screen. They are
// scaled once, when the stage is painted.

// So many pixels of the screen, whatever its density, as design units: setLeft(fromPixels(30)).
inline double fromPixels(double pixels) {
  return pixels / Device::instance().scale();
}

// The other way, for what leaves the tree: the size of a window, of a native widget or of a picture file.
inline double toPixels(double units) {
  return units * Device::instance().scale();
}

// The nearest way that is whole pixels long: what moves by it moves as one, and does not shimmer.
inline double roundToPixels(double units) {
  return fromPixels(std::round(toPixels(units)));
}

}  // namespace velmora
