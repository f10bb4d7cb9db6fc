#pragma once

#include "ui/styles/Style.h"

namespace velmora {

// The style of a text that stands by itself: light, centred, and on several lines where one is too short.
constexpr Style centredText(Style style) {
  style.fontName = fonts::LIGHT;
  style.wordWrap = true;
  style.textfieldautosize = "center";
  return style;
}

}  // namespace velmora
