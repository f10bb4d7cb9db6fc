/*
 * Holds the looks of the campaign's buttons and labels as compile-time constants. Two helpers fix
 * what the styles have in common, namely rounded corners for buttons and centred lines for texts,
 * so that each constant states only its colours and size. A button style refers to its caption
 * style, which is therefore declared before it.
 */
#pragma once

#include "ui/styles/CentredText.h"

namespace velmora {

namespace views {

// Keeps the address of `caption`, not a copy. Pass a style that lives as long as the result, such
// as the constants below; a temporary would leave a dangling pointer.
constexpr Style roundedButton(QRgb normal, QRgb down, const Style& caption, double alpha = 1) {
  return rounded({.normalBackgroundColor = normal,
                  .downBackgroundColor = down,
                  .normalBackgroundAlpha = alpha,
                  .ellipseSize = 20,
                  .textStyle = &caption});
}

// Lines are one and a half times the font size apart: size 30 gives 45, and size 28 gives 42.
constexpr Style centredLabel(QRgb color, int size) {
  return centredText({.color = color, .size = size, .lineHeight = size * 1.5});
}

inline constexpr Style InvitButtonTextStyle{.color = 0xFFFFFF, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style InviteButtonStyle = roundedButton(0xFFAF24, 0xD6931E, InvitButtonTextStyle);
inline constexpr Style IsInvitedButtonTextStyle{.color = 0x66452E, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style IsInvitedButtonStyle = roundedButton(0xFFFFFF, 0xE0DBD7, IsInvitedButtonTextStyle);
inline constexpr Style ruleButtonTextStyle{.color = 0x807873, .size = 30, .fontName = fonts::LIGHT};
inline constexpr Style ruleButtonStyle = roundedButton(0xFFFFFF, 0xE0DBD7, ruleButtonTextStyle, 0.5);

inline constexpr Style InviteLabelStyle = centredLabel(0x40352D, 30);
inline constexpr Style IsInviteSuccessLabelStyle = centredLabel(0x40352D, 32);
inline constexpr Style PhoneInputUndlerLabelStyle = centredLabel(0xF54F40, 28);
inline constexpr Style MoneyListMsgLabelStyle = centredLabel(0x99928D, 30);
inline constexpr Style MoneyButtonPackageLabelStyle{
    .color = 0xFFFFFF, .size = 26, .fontName = fonts::LIGHT, .textfieldautosize = "center"};
inline constexpr Style MoneyButtonMoneyLabelStyle{
    .color = 0xFFFFFF, .size = 40, .fontName = fonts::LIGHT, .bold = true, .textfieldautosize = "center"};

}  // namespace views

}  // namespace velmora
