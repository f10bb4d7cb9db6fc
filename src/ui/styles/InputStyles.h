#pragma once

#include "ui/styles/Style.h"

// Styles of text inputs of the folder "styles".
namespace velmora::styles {

inline constexpr Style SearchInputStyle{.fontFamily = fonts::LIGHT,
                                        .fontSize = 30,
                                        .fontColor = 0x40352D,
                                        .backgroundColor = 0xEEEEEE,
                                        .backgroundAlpha = 0,
                                        .borderVisible = false,
                                        .focusThickness = 0};
inline constexpr Style TextInputStyle_30{.fontFamily = fonts::HELVETICA,
                                         .fontSize = 30,
                                         .fontColor = 0xB3AAA4,
                                         .backgroundColor = 0xFFFFFF,
                                         .backgroundAlpha = 0,
                                         .borderVisible = false,
                                         .focusThickness = 0};
inline constexpr Style TextInputStyle_35{.fontFamily = fonts::HELVETICA,
                                         .fontSize = 35,
                                         .fontColor = 0xB3AAA4,
                                         .backgroundColor = 0xFFFFFF,
                                         .backgroundAlpha = 0,
                                         .borderVisible = false,
                                         .focusThickness = 0};

}  // namespace velmora::styles
