/*
 * Text and button styles as compile-time constants, all in size 34.
 */
#pragma once

#include "ui/styles/Style.h"

// The styles that several of the recruiter's features use.
namespace velmora::styles {

inline constexpr Style ZPBlackLabel_34{.color = 0x000000, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style ZPGrayLabel_34{.color = 0x99928D, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style WhiteText_34{.color = 0xFFFFFF, .size = 34, .fontName = fonts::MEDIUM, .maxLines = 1};
inline constexpr Style InvitastionBtnTextStyle{.color = 0xFFFFFF, .size = 34, .fontName = fonts::MEDIUM};
// Built from InvitastionBtnTextStyle, which must therefore stay above it; a change to that text
// style changes the button too.
inline constexpr Style InvitastionButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, InvitastionBtnTextStyle, 30);

}  // namespace velmora::styles
