#pragma once

#include "ui/styles/Style.h"

namespace velmora {

// The colour of a value in a field, whether typed or selected. Only the field's prompt is paler.
inline constexpr QRgb FILLED_IN = 0x40352D;

}  // namespace velmora

namespace velmora::styles {

inline constexpr Style SearchInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 30, .fontColor = FILLED_IN};
inline constexpr Style TextInputStyle_30{.fontFamily = fonts::HELVETICA, .fontSize = 30, .fontColor = FILLED_IN};
inline constexpr Style TextInputStyle_35{.fontFamily = fonts::HELVETICA, .fontSize = 35, .fontColor = FILLED_IN};

}  // namespace velmora::styles
