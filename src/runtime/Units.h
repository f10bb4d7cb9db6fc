#pragma once

#include <cmath>

#include "runtime/Device.h"

namespace velmora {

// All sizes and positions in the display tree are in design units: pixels of a screen with 320 DPI. They are converted
// to pixels of the device when the stage is painted.

// Converts pixels of the screen to design units: setLeft(fromPixels(30)) is 30 pixels at any density.
inline double fromPixels(double pixels) {
  return pixels / Device::instance().scale();
}

// Converts design units to pixels, for sizes outside the tree: of a window, a native widget or a picture file.
inline double toPixels(double units) {
  return units * Device::instance().scale();
}

// Rounds a distance to whole pixels. Parts that are moved by the same rounded distance do not shimmer.
inline double roundToPixels(double units) {
  return fromPixels(std::round(toPixels(units)));
}

}  // namespace velmora
