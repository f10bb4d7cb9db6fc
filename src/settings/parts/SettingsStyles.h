/*
 * Holds the text styles shared by the settings rows. Captions and typed text agree in colour, size
 * and font.
 */
#pragma once

#include "ui/styles/Style.h"

namespace velmora {

namespace views {

inline constexpr Style SettingLabelStyle{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style SettingClientLabelStyle{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .bold = true};
inline constexpr Style SettingInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 34, .fontColor = 0x40352D};

}  // namespace views

}  // namespace velmora
