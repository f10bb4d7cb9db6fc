#pragma once

#include "ui/styles/Style.h"

namespace velmora {

// Returns the style for a text that stands alone: in the light font, centred, and wrapped if it needs several lines.
constexpr Style centredText(Style style) {
  style.fontName = fonts::LIGHT;
  style.wordWrap = true;
  style.textfieldautosize = "center";
  return style;
}

}  // namespace velmora
