/*
 * Gives text inputs their font, size and colour, with FILLED_IN as the common text colour. The
 * fields for background, border and focus stay unset.
 */
#pragma once

#include "ui/styles/InputStyles.h"

namespace velmora::views {

inline constexpr Style AddFollowupTextInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 35, .fontColor = FILLED_IN};
inline constexpr Style CustomerDoneTextInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 34, .fontColor = FILLED_IN};
inline constexpr Style CustomerEditeTextInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 34, .fontColor = FILLED_IN};
// LIGHT and HELVETICA are drawn alike, so this looks the same as AddFollowupTextInputStyle.
inline constexpr Style MsgInputStyle{.fontFamily = fonts::HELVETICA, .fontSize = 35, .fontColor = FILLED_IN};
inline constexpr Style PostTextInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 34, .fontColor = FILLED_IN};
inline constexpr Style SearchInputStyle{.fontFamily = fonts::LIGHT, .fontSize = 30, .fontColor = FILLED_IN};
inline constexpr Style TextInputStyle{.fontFamily = fonts::HELVETICA, .fontSize = 35, .fontColor = FILLED_IN};

}  // namespace velmora::views
