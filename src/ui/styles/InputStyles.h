#pragma once

#include "ui/styles/Style.h"

// Styles of text inputs of the folder "styles".
namespace velmora {

// What stands in a field, typed or chosen. Only its prompt is pale.
inline constexpr QRgb FILLED_IN = 0x40352D;

}  // namespace velmora

namespace velmora::styles {

inline constexpr Style SearchInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 30, .fontColor = FILLED_IN};
inline constexpr Style TextInputStyle_30{.fontFamily = fonts::HELVETICA, .fontSize = 30, .fontColor = FILLED_IN};
inline constexpr Style TextInputStyle_35{.fontFamily = fonts::HELVETICA, .fontSize = 35, .fontColor = FILLED_IN};

}  // namespace velmora::styles
