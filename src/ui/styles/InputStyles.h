#pragma once

#include "ui/styles/Style.h"

// Styles of text inputs of the folder "styles".
namespace velmora {

// What stands in a field, typed or chosen. Only its prompt is pale.
inline constexpr QRgb FILLED_IN = 0x40352D;

}  // namespace velmora

namespace velmora::styles {

inline constexpr Style SearchInputStyle{.fontFamily = fonts::LIGHT,
                                        .fontSize = 30,
                                        .fontColor = FILLED_IN,
                                        .backgroundColor = 0xEEEEEE,
                                        .backgroundAlpha = 0,
                                        .borderVisible = false,
                                        .focusThickness = 0};
inline constexpr Style TextInputStyle_30{.fontFamily = fonts::HELVETICA,
                                         .fontSize = 30,
                                         .fontColor = FILLED_IN,
                                         .backgroundColor = 0xFFFFFF,
                                         .backgroundAlpha = 0,
                                         .borderVisible = false,
                                         .focusThickness = 0};
inline constexpr Style TextInputStyle_35{.fontFamily = fonts::HELVETICA,
                                         .fontSize = 35,
                                         .fontColor = FILLED_IN,
                                         .backgroundColor = 0xFFFFFF,
                                         .backgroundAlpha = 0,
                                         .borderVisible = false,
                                         .focusThickness = 0};

}  // namespace velmora::styles
